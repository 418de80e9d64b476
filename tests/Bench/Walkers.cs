/*
 * Plays a crowd of walking players for another process, which sets the pace through standard
 * input. Run takes the login words of one player per line up to an empty line, reports with a line
 * that the crowd is in the world, and answers each later line after one simulated second. A walker
 * keeps its home, its cell and its time of arrival, and Walk uses these to decide whether it may
 * set out again.
 */
using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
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
        var atlas = GameData.Load(world);
        var walkers = new List<Walker>();
        while (Console.ReadLine() is { Length: > 0 } line) walkers.Add(new Walker(server, atlas, line.Split(' '), walkers.Count));
        Console.WriteLine();
        for (var second = 0; Console.ReadLine() != null; second++)
        {
            // The moves go out in a loop of their own, because waiting inside it would make each
            // walker's move follow the answer to the one before.
            foreach (var walker in walkers) walker.Walk(second);
            foreach (var walker in walkers) walker.Wait();
            Console.WriteLine();
        }
    }

    private sealed class Walker
    {
        private const int Roams = 9, CellsASecond = 6, Run = 2;

        private readonly TestPlayer _player;
        private readonly Random _chance;
        private readonly MapData _land;
        private readonly (int X, int Y) _home;
        private readonly int _id;
        private (int X, int Y) _at;
        private int _arrives;

        public Walker(IPEndPoint server, GameData atlas, string[] words, int number)
        {
            _player = new TestPlayer(server);
            _player.LogIn(new ServerVerifySIDData { strPlatformUserID = words[0], strAccountName = words[1], lTime = long.Parse(words[2]), strCM = words[3], strToken = words[4] });
            var role = _player.EnterWithNewRole($"pal{number}", sex: number % 2, occupation: number / 2 % 3);
            _id = role.RoleID;
            _chance = new Random(number);
            _land = atlas.Maps[role.MapCode];
            _home = (role.PosX / MapData.CellSize, role.PosY / MapData.CellSize);
            _at = _home;
        }

        public void Walk(int second)
        {
            // Takes the packets that have come in since the last second and drops them, since no
            // decision of the walker depends on them.
            foreach (var _ in _player.Client.TakeReceived())
            {
            }
            var goal = (X: _home.X + _chance.Next(-Roams, Roams + 1), Y: _home.Y + _chance.Next(-Roams, Roams + 1));
            // A walker that is still on its way, or whose goal is blocked or its own cell, stays
            // silent and draws a new goal in the next second.
            if (second < _arrives || goal == _at || !_land.IsLineWalkable(_at, goal))
                return;
            _player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(_id, _land.Code, Run, 0, 0, 0, 0, 0, 0, [_at.X, _at.Y, goal.X, goal.Y])));
            _arrives = second + 2 + (int)Math.Sqrt(Math.Pow(goal.X - _at.X, 2) + Math.Pow(goal.Y - _at.Y, 2)) / CellsASecond;
            // The goal counts as the position at once, although the walk takes time. This holds
            // because no further move starts before the arrival time.
            _at = goal;
        }

        /// <summary>All that it has said has been heard when its answer comes.</summary>
        public void Wait() => _player.Ask(CMD_SYNC_TIME, $"{_id}:1");
    }
}
