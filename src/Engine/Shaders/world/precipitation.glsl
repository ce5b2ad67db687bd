// The values of the enum PrecipitationKind.
const int DROP = 0;
const int FLAKE = 1;
const int LEAF = 2;
const int MIST = 3;
