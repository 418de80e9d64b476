/*
 * Fills the plates over heads in two scenes. HeadsScene sets up a fixed row of people and two
 * creatures, each with a different mix of sign, guild, life, shield and pictures. Its Role fills a
 * plate from a GSprite through RoleInfoManager, while Over just fetches the plate of a body.
 * NamesScene crowds sixty named people together, and its Step keeps them moving so that the names
 * go on meeting.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>What can hang over heads: signs, guilds, lives, shields, and rows of pictures.</summary>
public sealed class HeadsScene : LandScene
{
    public override string Name => "heads";

    protected override string Land => "meadow";

    protected override void Fill()
    {
        LookAtRow(15, 5);
        Role(-5.6f, "Mira", new GSprite { TeamIcon = FlagsTypes.TeamNone, GuanYinTitleID = 2 }).SetSign(HeadSign.Team, "zjm_duizhang");
        Role(-3.4f, "Tobin", new GSprite { GuanYinTitleID = 9, GangName = "Lamplighters", HangHuiNameColor = Colors.GetWithColor(Colors.P) }).SetSign(HeadSign.Ally, "hqrq_meng2");
        var hurt = Role(-1.2f, "Alder", new GSprite { GMAuth = 1, GangName = "Harbour Watch", HangHuiNameColor = Colors.GetWithColor(Colors.P) });
        hurt.SetLife(0.55);
        hurt.SetShield(0.8);
        Role(1, "Wren", new GSprite { JingMaiIDs = ["skill_frost", "skill_venom"] }).SetLife(0.3, HeadBars.Weakened);
        Role(3.2f, "Corin", new GSprite()).SetRow(new HeadPiece("dbqb_baoxiang3", "2"), new HeadPiece("dbqb_baoxiang1", "1"));
        Role(5.4f, "Isolde", new GSprite()).SetRow(new HeadPiece("hyt_kuloutou"), new HeadPiece("hyt_kuloutou"), new HeadPiece("hyt_kuloutou1"), new HeadPiece("hyt_kuloutou1"));
        var golem = Over(Place("creatures/golem", "Stand", 2.4f, 3, 200), 3.4f);
        golem.SetName(Global.GetLang("水晶石魔"), Colors.GetWithColor(Colors.R));
        golem.SetSign(HeadSign.Element, "wx_jiaobiao_tu");
        golem.SetLife(0.7);
        golem.SetShield(0.4, HeadBars.Returning);
        var wolf = Over(Place("creatures/wolf", "Stand", -2.4f, 3, 160), 1.8f);
        wolf.SetName(Global.GetLang("灰狼"), Colors.GetWithColor(Colors.T));
        wolf.SetLife(0.25);
    }

    /// <summary>
    /// The sign of x also picks the model: a woman for positive x, otherwise a man. Type and name
    /// are set on the sprite before UpdateRoleInfo receives it, and the plate is returned so that
    /// the caller can add signs, bars or pictures.
    /// </summary>
    private HUDRoleInfo Role(float x, string name, GSprite role)
    {
        (role.SpriteType, role.ShowName) = (GSpriteTypes.Other, name);
        var plate = Over(Place(x > 0 ? "characters/woman" : "characters/man", x > 0 ? "W_T_Relax" : "M_T_Relax", x, 0, 180), 2.35f);
        RoleInfoManager.Instance.UpdateRoleInfo(role, plate);
        return plate;
    }

    /// <summary>
    /// The height has to suit the body: callers pass 2.35 for people, 3.4 for the golem and 1.8 for
    /// the wolf.
    /// </summary>
    private static HUDRoleInfo Over(SceneObject body, float height) => HeadPlates.Instance!.Get(body, body.Transform, height)!;
}

/// <summary>A market day: names make room for each other, and those of the wounded stay.</summary>
public sealed class NamesScene : LandScene
{
    /// <summary>
    /// 11 beginnings and 7 ends share no factor, so a pair first repeats after 77 people and the
    /// sixty here all get different pairs. Changing the length of either array can break this.
    /// </summary>
    private static readonly string[] Beginnings = ["Al", "Mi", "Tor", "Wre", "Is", "Bran", "Ed", "Fen", "Gar", "Hol", "Ker"], Ends = ["der", "ra", "bin", "na", "olde", "wyn", "mund"];

    private readonly List<Transform> _people = [];

    public override string Name => "names in a crowd";

    protected override string Land => "town";

    public override void Step()
    {
        // The sine swings between forward and backward, so people pace about their places instead
        // of walking off. Adding i shifts the phase, so they do not all turn back at once.
        for (var i = 0; i < _people.Count; i++) _people[i].Position += _people[i].Forward * (GameTime.Delta * MathF.Sin((float)GameTime.Time * 0.7f + i));
    }

    protected override void Fill()
    {
        Look(45, 45, 20.2f);
        // Drops the transforms of an earlier Fill, which Step would otherwise go on moving.
        _people.Clear();
        for (var i = 0; i < 60; i++)
        {
            var isMan = i % 2 == 0;
            // Six rows of ten, with a shift by i % 3 that staggers neighbours. Person 13 gets x =
            // (3 - 4.5) * 1.5 + 0.4 = -1.85 and z = (1 - 2.5) * 1.9 = -2.85.
            var body = Place(isMan ? "characters/man_leather" : "characters/woman_robe", isMan ? "M_D_Walk" : "W_D_Walk", (i % 10 - 4.5f) * 1.5f + i % 3 * 0.4f, (i / 10 - 2.5f) * 1.9f, 40 * i);
            _people.Add(body.Transform);
            var plate = HeadPlates.Instance!.Get(body, body.Transform, 2.35f)!;
            plate.SetName(Beginnings[i % Beginnings.Length] + Ends[i % Ends.Length], i % 9 == 4 ? Colors.GetWithColor(Colors.R) : Color.White);
            if (i % 4 == 1) plate.SetHangHuiName(i % 8 == 1 ? "Lamplighters" : "Harbour Watch", Colors.GetWithColor(Colors.P));
            // Only the seven people 4, 13, 22 and so on to 58 are wounded and go on to get a bar.
            // Person 13 has a life of 0.2 + 6 * 0.1 = 0.8, person 49 has 0.2.
            if (i % 9 != 4)
                continue;
            plate.SetLife(0.2 + i % 7 * 0.1);
            plate.lookAtCamera!.Weight = 1;
        }
    }
}
