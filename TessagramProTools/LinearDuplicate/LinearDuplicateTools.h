#pragma once

// How many copies Linear Duplicate and Linear Distribute make.
extern short gNumberDups;
extern short gDistNbr;
