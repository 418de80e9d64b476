global using Dawnmere.Protocol;
global using Server.Data;
global using Vrel.Contract;
