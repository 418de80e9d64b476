using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;
using Dawnmere.Realms.World;
using Server.Data;
using Server.Tools;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>People who do nothing but walk about the place where they came into the world.</summary>
internal static class Walkers
{
    /// <summary>Reads a line for each of them, then lets a second pass for every line.</summary>
    public static void Run(IPEndPoint server, string world)
    {
        var (atlas, walkers) = (Atlas.Read(world), new List<Walker>());
        while (Console.ReadLine() is { Length: > 0 } line) walkers.Add(new Walker(server, atlas, line.Split(' '), walkers.Count));
        Console.WriteLine();
        for (var second = 0; Console.ReadLine() != null; second++)
        {
            foreach (var walker in walkers) walker.Walk(second);
            foreach (var walker in walkers) walker.Wait();
            Console.WriteLine();
        }
    }

    private sealed class Walker
    {
        private const int Roams = 9, CellsASecond = 6, Run = 2;

        private readonly TrialPlayer player;
        private readonly Random chance;
        private readonly Land land;
        private readonly (int X, int Y) home;
        private readonly int id;
        private (int X, int Y) at;
        private int arrives;

        public Walker(IPEndPoint server, Atlas atlas, string[] words, int number)
        {
            player = new TrialPlayer(server);
            player.LogIn(new ServerVerifySIDData { strPlatformUserID = words[0], strAccountName = words[1], lTime = long.Parse(words[2]), strCM = words[3], strToken = words[4] });
            var role = player.Begin($"pal{number}", sex: number % 2, occupation: number / 2 % 3);
            id = role.RoleID;
            (chance, land, home) = (new Random(number), atlas.Lands[role.MapCode], (role.PosX / Land.CellSize, role.PosY / Land.CellSize));
            at = home;
        }

        public void Walk(int second)
        {
            foreach (var _ in player.Client.TakeAll())
            {
            }
            var goal = (X: home.X + chance.Next(-Roams, Roams + 1), Y: home.Y + chance.Next(-Roams, Roams + 1));
            if (second < arrives || goal == at || !land.IsWay(at, goal))
                return;
            player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, land.Code, Run, 0, 0, 0, 0, 0, 0, [at.X, at.Y, goal.X, goal.Y])));
            arrives = second + 2 + (int)Math.Sqrt(Math.Pow(goal.X - at.X, 2) + Math.Pow(goal.Y - at.Y, 2)) / CellsASecond;
            at = goal;
        }

        /// <summary>All that it has said has been heard when its answer comes.</summary>
        public void Wait() => player.Ask(CMD_SYNC_TIME, $"{id}:1");
    }
}
