/*
 * Fills the current scene with made-up players and monsters and drives their fight without a
 * server. Gather needs a loaded scene with a leader; it creates the data records, loads them into
 * the scene and gives each fighter its nearest opponent. The caller then calls Act on each fighter
 * with a step number that rises by one. Act calls the scene's handlers for movement, attacks and
 * injuries directly. Fighters keep only counters, and their positions always follow from their
 * home cell.
 */
using Server.Data;
using ZaVidaRideva.Drawing;
using ZaVidaRideva.GameEngine.Logic;
using ZaVidaRideva.GameEngine.Scene;
using ZaVidaRideva.GameEngine.Sprite;

namespace Dawnmere.Bench;

/// <summary>Players and monsters that attack each other around the character, and the packets that a server would send for that.</summary>
internal static class MassCombat
{
    /// <summary>
    /// The index of the cell is added to these bases, so the two ranges stay apart, and the
    /// monsters' IDs still fit into an int.
    /// </summary>
    private const int FirstPlayer = 900_000, FirstMonster = 1_900_000_000, MaxHealth = 1000;

    /// <summary>Steps per second. The following times are in steps.</summary>
    public const int StepRate = 60;

    /// <summary>Time between two attacks of a player, between two attacks of a monster, from the start of an attack to its hit, and between
    /// two movements.</summary>
    private const int PlayerAttackInterval = 60, MonsterAttackInterval = 90, HitDelay = 18, MoveInterval = 240;

    private static readonly int[] MonsterIDs = [101, 102, 103, 104, 106, 108];
    /// <summary>
    /// One row for each occupation. A player goes through the row in order, one entry per attack,
    /// and then starts again.
    /// </summary>
    private static readonly int[][] Skills = [[100, 100, 101, 103], [200, 200, 201, 205], [300, 300, 303, 301]];

    private static GScene Scene => Global.Data.GameScene!;

    /// <summary>Places players and monsters on the free cells around the character, the nearest first.</summary>
    public static List<Fighter> Gather(int players, int monsters)
    {
        var hero = Scene.Leader!.Coordinate;
        var fighters = new List<Fighter>();
        // Offsets run from -9 to 9, which gives at most 19 x 19 - 1 = 360 cells; with fewer free
        // cells there are fewer fighters. Sorting reads all cells before returning the first, so
        // fighters placed in the loop below do not change which cells count as free.
        var cells = from y in Enumerable.Range(-9, 19)
                    from x in Enumerable.Range(-9, 19)
                    let cell = new Point(hero.X / 100 + x, hero.Y / 100 + y)
                    where (x, y) != (0, 0) && SaverinUtils.CanMove(null, cell.X, cell.Y)
                    orderby x * x + y * y
                    select cell;
        foreach (var (i, cell) in cells.Take(players - 1 + monsters).Index())
        {
            // The character is one of the players, hence the minus one. Two of five cells go to
            // players until there are enough, which mixes both sides. For 25 players and 35
            // monsters, the 59 cells hold 24 players and 35 monsters.
            var isPlayer = i % 5 < 2 && fighters.Count(static fighter => fighter.IsPlayer) < players - 1;
            fighters.Add(isPlayer ? CreatePlayer(i, cell) : CreateMonster(i, cell));
        }
        // Runs after all fighters exist. Both sides need at least one fighter, or Target becomes
        // null and Act fails. The target does not change later.
        foreach (var fighter in fighters)
            fighter.Target = fighters.Where(other => other.IsPlayer != fighter.IsPlayer).MinBy(fighter.DistanceTo)!;
        return fighters;
    }

    private static Fighter CreatePlayer(int i, Point cell)
    {
        var occupation = i % Skills.Length;
        var role = Global.Data.OtherRoles[FirstPlayer + i] = new RoleData
        {
            RoleID = FirstPlayer + i,
            RoleName = "Hero " + i,
            RoleSex = i % 2,
            Occupation = occupation,
            Level = 10,
            LifeV = MaxHealth,
            MaxLifeV = MaxHealth,
            MapCode = Scene.MapCode,
            GoodsDataList = [Global.GetFakeEquipGoodsData(3003, 0, 0)!, Global.GetFakeEquipGoodsData(2041 + occupation, 0, 0)!],
            BufferDataList = [],
        };
        // A cell is 100 units wide, and 50 more is its middle: cell 31 becomes 3150.
        Scene.ToLoadOtherRole(role, cell.X * 100 + 50, cell.Y * 100 + 50, 0, 0);
        return new Fighter(role.RoleID, i, cell, Skills[occupation]);
    }

    private static Fighter CreateMonster(int i, Point cell)
    {
        var monster = Global.Data.SystemMonsters[FirstMonster + i] = new MonsterData
        {
            RoleID = FirstMonster + i,
            PosX = cell.X * 100 + 50,
            PosY = cell.Y * 100 + 50,
            LifeV = MaxHealth,
            MaxLifeV = MaxHealth,
            ExtensionID = MonsterIDs[i % MonsterIDs.Length],
            Tag = "",
            MoveData = "",
            MoveSpeed = 1000
        };
        Scene.ToLoadMonster(monster, monster.PosX, monster.PosY, 0);
        return new Fighter(monster.RoleID, i, cell, null);
    }

    /// <summary>Simulates what the server sends about one fighter.</summary>
    public sealed class Fighter(int id, int phase, Point home, int[]? skills)
    {
        /// <summary>
        /// Attacks are counted at the hit, not at the start, so that both use the same skill.
        /// </summary>
        private int _attacks, _moves;

        public int ID => id;

        public Fighter Target { get; set; } = null!;

        public bool IsPlayer => skills != null;

        /// <summary>
        /// False also when the sprite is not found, since the comparison with true rejects null.
        /// </summary>
        public bool IsShown => ObjectsManager.FindSprite(id)?.BodyObject.Exists() == true;

        /// <summary>
        /// Ignores steps to the side, so distances and attacks aim at the home cell.
        /// </summary>
        private Point Place => new(home.X * 100 + 50, home.Y * 100 + 50);

        private int Skill => skills == null ? -1 : skills[_attacks % skills.Length];

        public int DistanceTo(Fighter other) => Math.Abs(Place.X - other.Place.X) + Math.Abs(Place.Y - other.Place.Y);

        /// <summary>
        /// Must be called for each step without gaps: the conditions test for exact times, and a
        /// skipped step would lose a movement, an attack or a hit.
        /// </summary>
        public void Act(int step)
        {
            // Shifts each fighter by 7 steps, so that they do not all act in the same frame.
            // Fighter 1 reaches time 60 at step 53.
            var time = step + phase * 7;
            var interval = IsPlayer ? PlayerAttackInterval : MonsterAttackInterval;
            var target = Target.Place;
            // Movement comes first: at time 240 a player moves instead of starting an attack,
            // though the hit at 258 is still sent.
            if (time % MoveInterval == 0)
            {
                // The player or monster steps to the side, and back the next time.
                var aside = ++_moves % 2;
                // Start and end cell of the path. From home cell 31 the first move goes from 31 to
                // 32, the second from 32 to 31.
                List<int>? path = IsPlayer ? [home.X + 1 - aside, home.Y, home.X + aside, home.Y] : null;
                Scene.ServerLinearMove(id, IsPlayer ? GActions.Run : GActions.Walk, Place.X + aside * 100, Place.Y, 1,
                    ExtActionTypes.EXTACTION_NONE, 0, path);
            }
            else if (time % interval == 0)
            {
                if (IsPlayer) Scene.ServerMagicCode(id, Scene.MapCode, Skill);
                Scene.ServerRunAction(id, Scene.MapCode, 0, (int)(IsPlayer ? GActions.Magic : GActions.Attack), 0, 0, target.X, target.Y, 0,
                    Target.ID);
            }
            else if (time % interval == HitDelay)
            {
                if (IsPlayer) Scene.ServerHited(id, Target.ID, target.X, target.Y, Skill);
                // The health sent depends on the attacker's own count. It falls from 1000 in steps
                // of 90 to 190 and then starts again, so it never reaches zero.
                Scene.ServerInjured(id, Target.ID, 0, 37, MaxHealth - _attacks % 10 * 90, 10, 0, 0, 0, 0, 0, 0);
                _attacks++;
            }
        }
    }
}
