// The order matters: the start-up tracker dates the process, and the brand must be installed before anything reads it.
import "./src/app/startup";
import "vyx-common/brand/pandovira";
import "./src/app/shell/main";
