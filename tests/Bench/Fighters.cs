using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Server.Data;
using Server.Tools;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>Players who do nothing but fight: each strikes the nearest monster, steps about, and gets up again when it has fallen.</summary>
internal static class Fighters
{
    /// <summary>Reads a line for each player, then takes a turn for every line; says how many of their blows the realm has taken.</summary>
    public static void Run(IPEndPoint server)
    {
        var fighters = new List<Fighter>();
        while (Console.ReadLine() is { Length: > 0 } line) fighters.Add(new Fighter(server, line.Split(' ')));
        for (var turn = 0; ; turn++)
        {
            Console.WriteLine(fighters.Sum(fighter => fighter.Act(turn)));
            if (Console.ReadLine() == null)
                return;
            // All that belongs to the step has been done when its answer comes.
            fighters[turn % fighters.Count].Wait();
        }
    }

    private sealed class Fighter
    {
        private const int TurnsBetweenBlows = 10, TurnsBetweenSteps = 35, Reach = 1000;

        private readonly TestPlayer _player;
        private readonly Dictionary<int, (int X, int Y)> _monsters = [];
        private readonly int _id, _skill, _map, _kind, _phase;
        private int _x, _y, _blows;

        public Fighter(IPEndPoint server, string[] words)
        {
            var name = words[0];
            var numbers = Array.ConvertAll(words[^5..], int.Parse);
            _map = numbers[0];
            _x = numbers[1];
            _y = numbers[2];
            _kind = numbers[3];
            _player = new TestPlayer(server);
            _player.LogIn(name, "secret");
            _phase = int.Parse(name["foe".Length..]);
            // Mages and rangers: they need not run after their prey.
            var occupation = 1 + _phase % 2;
            _skill = 100 + 100 * occupation;
            _id = _player.EnterWithNewRole(name, occupation: occupation).RoleID;
            Order($"-setlev {name} {numbers[4]}");
            Order($"-moveto {_map} {100 * _x} {100 * _y}");
            var there = _player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
            _x = there.ToNewMapX / 100;
            _y = there.ToNewMapY / 100;
            _player.ReportMapLoaded(_id);
        }

        public void Wait() => _player.Ask(CMD_SYNC_TIME, $"{_id}:1");

        /// <returns>How many of its blows have been taken since the last turn.</returns>
        public int Act(int turn)
        {
            _blows = 0;
            foreach (var news in _player.Client.TakeReceived()) Hear(news.CmdID, news.objectData ?? news);
            if ((turn + _phase) % TurnsBetweenSteps == 0)
            {
                var next = _x + (turn / TurnsBetweenSteps % 2 == 0 ? 1 : -1);
                _player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(_id, _map, 2, 0, 0, 0, 0, 0, 0, [_x, _y, next, _y])));
                _x = next;
            }
            else if ((turn + _phase) % TurnsBetweenBlows == 0)
            {
                Strike();
            }
            return _blows;
        }

        private void Strike()
        {
            var (enemy, at) = _monsters.DefaultIfEmpty().MinBy(monster => Far(monster.Value));
            if (enemy == 0 || Far(at) > Reach)
            {
                Order($"-summon {_kind} 3");
                return;
            }
            _player.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(_id, _map, 0, 6, _x, _y, at.X / 100, at.Y / 100, 0, 0, _skill, enemy, 1, 0, 0).toBytes());
        }

        private double Far((int X, int Y) at) => Math.Sqrt(Math.Pow(at.X - _x * 100 - 50, 2) + Math.Pow(at.Y - _y * 100 - 50, 2));

        private void Order(string line) => _player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));

        private void Hear(int command, object news)
        {
            switch (news)
            {
                case SpriteMagicCodeData:
                    _blows++;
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
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_SYSTEM_MONSTER && packet.GetObject<MonsterData>() is { } monster:
                    _monsters[monster.RoleID] = (monster.PosX, monster.PosY);
                    break;
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_OBJECTS_LEAVE:
                    foreach (var gone in packet.GetObject<SC_RemoveCreature>()!.otherIds ?? []) _monsters.Remove(gone);
                    break;
            }
        }
    }
}
