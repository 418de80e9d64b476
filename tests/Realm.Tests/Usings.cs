global using Dawnmere.Base;
global using Server.Data;
global using Server.Tools;
global using Xunit;
global using ZaVidaRideva.GameEngine.Network;
global using static Dawnmere.Realms.Tests.TestMonsters;
global using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;
