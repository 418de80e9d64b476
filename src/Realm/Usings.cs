global using Dawnmere.Base;
global using Dawnmere.Protocol;
global using Server.Data;
global using Server.Tools;
global using Vrel.Contract;
global using ZaVidaRideva.GameEngine.Logic;
global using ZaVidaRideva.GameEngine.Network;
global using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;
global using static ZaVidaRideva.GameEngine.Network.TCPLoginServerCmds;
