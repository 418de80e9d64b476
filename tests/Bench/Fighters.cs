using System.Net;
using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;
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

        private readonly TrialPlayer player;
        private readonly Dictionary<int, (int X, int Y)> monsters = [];
        private readonly int id, skill, map, kind, phase;
        private int x, y, blows;

        public Fighter(IPEndPoint server, string[] words)
        {
            var name = words[0];
            var numbers = Array.ConvertAll(words[^5..], int.Parse);
            (map, x, y, kind) = (numbers[0], numbers[1], numbers[2], numbers[3]);
            player = new TrialPlayer(server);
            player.LogIn(name, "secret");
            phase = int.Parse(name["foe".Length..]);
            // Mages and rangers: they need not run after their prey.
            var occupation = 1 + phase % 2;
            skill = 100 + 100 * occupation;
            id = player.Begin(name, occupation: occupation).RoleID;
            Order($"-setlev {name} {numbers[4]}");
            Order($"-moveto {map} {100 * x} {100 * y}");
            var there = player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
            (x, y) = (there.ToNewMapX / 100, there.ToNewMapY / 100);
            player.Play(id);
        }

        public void Wait() => player.Ask(CMD_SYNC_TIME, $"{id}:1");

        /// <returns>How many of its blows have been taken since the last turn.</returns>
        public int Act(int turn)
        {
            blows = 0;
            foreach (var news in player.Client.TakeAll()) Hear(news.CmdID, news.objectData ?? news);
            if ((turn + phase) % TurnsBetweenSteps == 0)
            {
                var next = x + (turn / TurnsBetweenSteps % 2 == 0 ? 1 : -1);
                player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, map, 2, 0, 0, 0, 0, 0, 0, [x, y, next, y])));
                x = next;
            }
            else if ((turn + phase) % TurnsBetweenBlows == 0)
            {
                Strike();
            }
            return blows;
        }

        private void Strike()
        {
            var (enemy, at) = monsters.DefaultIfEmpty().MinBy(monster => Far(monster.Value));
            if (enemy == 0 || Far(at) > Reach)
            {
                Order($"-summon {kind} 3");
                return;
            }
            player.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, map, 0, 6, x, y, at.X / 100, at.Y / 100, 0, 0, skill, enemy, 1, 0, 0).toBytes());
        }

        private double Far((int X, int Y) at) => Math.Sqrt(Math.Pow(at.X - x * 100 - 50, 2) + Math.Pow(at.Y - y * 100 - 50, 2));

        private void Order(string line) => player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));

        private void Hear(int command, object news)
        {
            switch (news)
            {
                case SpriteMagicCodeData:
                    blows++;
                    break;
                case SpriteInjuredData { injuredRoleLife: <= 0 } dead when dead.injuredRoleID == id:
                    player.Client.Send((int)CMD_SPR_REALIVE, $"{id}:{x * 100 + 50}:{y * 100 + 50}:0");
                    break;
                case SpriteInjuredData { injuredRoleLife: <= 0 } dead:
                    monsters.Remove(dead.injuredRoleID);
                    break;
                case SpriteNotifyOtherMoveData way when monsters.ContainsKey(way.roleID):
                    monsters[way.roleID] = (way.toX * 100 + 50, way.toY * 100 + 50);
                    break;
                case MonsterData monster:
                    monsters[monster.RoleID] = (monster.PosX, monster.PosY);
                    break;
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_SYSTEM_MONSTER && packet.GetObject<MonsterData>() is { } monster:
                    monsters[monster.RoleID] = (monster.PosX, monster.PosY);
                    break;
                case ZaVidaRideva.GameEngine.Network.SVSocketConnectEventArgs packet when command == (int)CMD_OBJECTS_LEAVE:
                    foreach (var gone in packet.GetObject<SC_RemoveCreature>()!.otherIds ?? []) monsters.Remove(gone);
                    break;
            }
        }
    }
}
