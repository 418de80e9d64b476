/*
 * Moves a crowd of test players on a server, in step with whoever writes to its standard input.
 * Run logs in one walker per line until an empty line or the end of input, prints a line once they
 * are all in the world, then plays one second for each further line and prints a line when it is
 * done. In each second all walkers may send a move before the first one waits, so the printed line
 * means that the server has handled the moves of that second.
 */
using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using Server.Data;
using Server.Tools;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>Players who walk about the place where they entered the world.</summary>
internal static class WalkerBots
{
    /// <summary>Reads a line for each player, then simulates a second for each further line.</summary>
    public static void Run(IPEndPoint server, string world)
    {
        var gameData = GameData.Load(world);
        var walkers = new List<Walker>();
        while (Console.ReadLine() is { Length: > 0 } line) walkers.Add(new Walker(server, gameData, line.Split(' '), walkers.Count));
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
        private const int Radius = 9, CellsPerSecond = 6, RunAction = 2;

        private readonly TestPlayer _player;
        private readonly Random _random;
        private readonly MapData _map;
        private readonly (int X, int Y) _home;
        private readonly int _id;
        private (int X, int Y) _at;
        private int _arrivalTime;

        public Walker(IPEndPoint server, GameData gameData, string[] words, int number)
        {
            _player = new TestPlayer(server);
            _player.LogIn(new ServerVerifySIDData
            {
                strPlatformUserID = words[0],
                strAccountName = words[1],
                lTime = long.Parse(words[2]),
                strCM = words[3],
                strToken = words[4]
            });
            // The number spreads the walkers over six pairs of sex and occupation: walker 5 gets 1
            // and 2, walker 6 starts again with 0 and 0.
            var role = _player.EnterWithNewRole($"pal{number}", sex: number % 2, occupation: number / 2 % 3);
            _id = role.RoleID;
            _random = new Random(number);
            _map = gameData.Maps[role.MapCode];
            _home = (role.PosX / MapData.CellSize, role.PosY / MapData.CellSize);
            _at = _home;
        }

        public void Walk(int second)
        {
            foreach (var _ in _player.Client.TakeReceived())
            {
            }
            // The goal lies around the home and not around the present cell, so a walker never
            // strays more than 9 cells from it on either axis.
            var goal = (X: _home.X + _random.Next(-Radius, Radius + 1), Y: _home.Y + _random.Next(-Radius, Radius + 1));
            if (second < _arrivalTime || goal == _at || !_map.IsLineWalkable(_at, goal))
                return;
            _player.Client.Send((int)CMD_SPR_MOVE,
                DataHelper.ObjectToBytes(new SpriteMoveData(_id, _map.Code, RunAction, 0, 0, 0, 0, 0, 0, [_at.X, _at.Y, goal.X, goal.Y])));
            // The distance is cut to whole cells before the integer division: 6 cells across and 8
            // down are 10 cells, 10 / 6 gives 1, so the next move can start 3 seconds after this
            // one.
            _arrivalTime = second + 2 + (int)Math.Sqrt(Math.Pow(goal.X - _at.X, 2) + Math.Pow(goal.Y - _at.Y, 2)) / CellsPerSecond;
            _at = goal;
        }

        /// <summary>The server has handled all earlier packets when the answer arrives.</summary>
        public void Wait() => _player.Ask(CMD_SYNC_TIME, $"{_id}:1");
    }
}
