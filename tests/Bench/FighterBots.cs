using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Server.Data;
using Server.Tools;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>Players for the server benchmark. They attack the nearest monster, move a little, and revive when killed.</summary>
internal static class FighterBots
{
    /// <summary>Reads a line for each player, then runs a turn for each further line. Prints how many attacks the server has
    /// accepted.</summary>
    public static void Run(IPEndPoint server)
    {
        var fighters = new List<Fighter>();
        while (Console.ReadLine() is { Length: > 0 } line) fighters.Add(new Fighter(server, line.Split(' ')));
        for (var turn = 0; ; turn++)
        {
            Console.WriteLine(fighters.Sum(fighter => fighter.Act(turn)));
            if (Console.ReadLine() == null)
                return;
            // Wait for an answer to one player, so that the players do not run ahead of the server.
            fighters[turn % fighters.Count].Wait();
        }
    }

    private sealed class Fighter
    {
        private const int TurnsBetweenAttacks = 10, TurnsBetweenMoves = 35, AttackRange = 1000;

        private readonly TestPlayer _player;
        private readonly Dictionary<int, (int X, int Y)> _monsters = [];
        private readonly int _id, _skill, _map, _monsterID, _phase;
        private int _x, _y, _attacks;

        public Fighter(IPEndPoint server, string[] words)
        {
            var name = words[0];
            var numbers = Array.ConvertAll(words[^5..], int.Parse);
            _map = numbers[0];
            _x = numbers[1];
            _y = numbers[2];
            _monsterID = numbers[3];
            _player = new TestPlayer(server);
            _player.LogIn(name, "secret");
            _phase = int.Parse(name["foe".Length..]);
            // Mages and rangers, because they attack from a distance.
            var occupation = 1 + _phase % 2;
            _skill = 100 + 100 * occupation;
            _id = _player.EnterWithNewRole(name, occupation: occupation).RoleID;
            SendGmCommand($"-setlev {name} {numbers[4]}");
            SendGmCommand($"-moveto {_map} {100 * _x} {100 * _y}");
            var there = _player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
            _x = there.ToNewMapX / 100;
            _y = there.ToNewMapY / 100;
            _player.ReportMapLoaded(_id);
        }

        public void Wait() => _player.Ask(CMD_SYNC_TIME, $"{_id}:1");

        /// <returns>Number of attacks accepted since the last turn.</returns>
        public int Act(int turn)
        {
            _attacks = 0;
            foreach (var news in _player.Client.TakeReceived()) OnPacket(news.CmdID, news.objectData ?? news);
            if ((turn + _phase) % TurnsBetweenMoves == 0)
            {
                var next = _x + (turn / TurnsBetweenMoves % 2 == 0 ? 1 : -1);
                _player.Client.Send((int)CMD_SPR_MOVE,
                    DataHelper.ObjectToBytes(new SpriteMoveData(_id, _map, 2, 0, 0, 0, 0, 0, 0, [_x, _y, next, _y])));
                _x = next;
            }
            else if ((turn + _phase) % TurnsBetweenAttacks == 0)
            {
                Attack();
            }
            return _attacks;
        }

        private void Attack()
        {
            var (enemy, at) = _monsters.DefaultIfEmpty().MinBy(monster => DistanceTo(monster.Value));
            if (enemy == 0 || DistanceTo(at) > AttackRange)
            {
                SendGmCommand($"-summon {_monsterID} 3");
                return;
            }
            _player.Client.Send((int)CMD_SPR_ACTTION,
                new SpriteActionData(_id, _map, 0, 6, _x, _y, at.X / 100, at.Y / 100, 0, 0, _skill, enemy, 1, 0, 0).toBytes());
        }

        private double DistanceTo((int X, int Y) at) => Math.Sqrt(Math.Pow(at.X - _x * 100 - 50, 2) + Math.Pow(at.Y - _y * 100 - 50, 2));

        private void SendGmCommand(string line) =>
            _player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));

        private void OnPacket(int command, object news)
        {
            switch (news)
            {
                case SpriteMagicCodeData:
                    _attacks++;
                    break;
                case SpriteInjuredData { injuredRoleLife: <= 0 } dead when dead.injuredRoleID == _id:
                    _player.Client.Send((int)CMD_SPR_REALIVE, $"{_id}:{_x * 100 + 50}:{_y * 100 + 50}:0");
                    break;
                case SpriteInjuredData { injuredRoleLife: <= 0 } dead:
                    _monsters.Remove(dead.injuredRoleID);
                    break;
                case SpriteNotifyOtherMoveData way when _monsters.ContainsKey(way.roleID):
                    _monsters[way.roleID] = (way.toX * 100 + 50, way.toY * 100 + 50);
                    break;
                case MonsterData monster:
                    _monsters[monster.RoleID] = (monster.PosX, monster.PosY);
                    break;
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_SYSTEM_MONSTER
                    && packet.GetObject<MonsterData>() is { } monster:
                    _monsters[monster.RoleID] = (monster.PosX, monster.PosY);
                    break;
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_OBJECTS_LEAVE:
                    foreach (var gone in packet.GetObject<SC_RemoveCreature>()!.otherIds ?? []) _monsters.Remove(gone);
                    break;
            }
        }
    }
}
