using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Nameplates with titles, guilds, life bars, shields and icons.</summary>
public sealed class NameplatesScene : TerrainScene
{
    public override string Name => "nameplates";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        FrameArea(15, 5);
        AddRole(-5.6f, "Mira", new GSprite { GuanYinTitleID = 2 }).Team = "zjm_duizhang";
        var guildColor = Colors.GetWithColor(Colors.P);
        var ally = AddRole(-3.4f, "Tobin", new GSprite { GuanYinTitleID = 9, GangName = "Lamplighters", HangHuiNameColor = guildColor });
        ally.Ally = "hqrq_meng2";
        var hurt = AddRole(-1.2f, "Alder", new GSprite { GMAuth = 1, GangName = "Harbour Watch", HangHuiNameColor = guildColor });
        hurt.HP = 0.55f;
        hurt.FangHu = 0.8f;
        AddRole(1, "Wren", new GSprite { JingMaiIDs = ["skill_frost", "skill_venom"] }).HP = 0.3f;
        AddRole(3.2f, "Corin", new GSprite())
            .RefreshDuoBaoBoxHead([new HeadBoxData { type = 3, count = 1 }, new HeadBoxData { type = 1, count = 2 }]);
        AddRole(5.4f, "Isolde", new GSprite { AchievementIconIndex = 2 }).SetHuYueTaKillNum(2, 4);
        var golem = CreateNameplate<HUDMonsterInfo>(PlaceModel("creatures/golem", "Stand", 2.4f, 3, 200), 3.4f);
        golem.SetOtherName(Global.GetLang("水晶石魔"), Colors.GetWithColor(Colors.R), "", 5, 24);
        golem.SetBars(0.7f, 0.4f, NameplateBarStyle.Recharging);
        var wolf = CreateNameplate<HUDMonsterInfo>(PlaceModel("creatures/wolf", "Stand", -2.4f, 3, 160), 1.8f);
        wolf.RefreshUI(Global.GetLang("灰狼"), Colors.GetWithColor(Colors.T), "", 0.25f, NameplateBarStyle.Life, 0, null, 1.8f,
            Global.GetCorrectLocalTime() + 60_000, 0, 24);
    }

    private RoleInfoManager.RoleInfoDisplay AddRole(float x, string name, GSprite role)
    {
        role.SpriteType = GSpriteTypes.Other;
        role.ShowName = name;
        var body = x > 0 ? PlaceModel("characters/woman", "W_T_Relax", x, 0, 180) : PlaceModel("characters/man", "M_T_Relax", x, 0, 180);
        var display = CreateNameplate<HUDRoleInfo>(body, 2.35f).Display;
        display.roleID = 1;
        RoleInfoManager.Instance.UpdateRoleInfo(role, display);
        return display;
    }

    private static T CreateNameplate<T>(SceneObject body, float height) where T : Nameplate =>
        Nameplates.Instance!.Get<T>(body, body.Transform, height)!;
}

/// <summary>Nameplates in a crowd: they move apart, and those of wounded characters keep their position.</summary>
public sealed class CrowdNameplatesScene : TerrainScene
{
    private static readonly string[] NameStarts = ["Al", "Mi", "Tor", "Wre", "Is", "Bran", "Ed", "Fen", "Gar", "Hol", "Ker"];
    private static readonly string[] NameEnds = ["der", "ra", "bin", "na", "olde", "wyn", "mund"];

    private readonly List<Transform> _people = [];

    public override string Name => "crowd nameplates";

    protected override string Terrain => "town";

    public override void Update()
    {
        for (var i = 0; i < _people.Count; i++)
            _people[i].Position += _people[i].Forward * (GameTime.Delta * MathF.Sin((float)GameTime.Time * 0.7f + i));
    }

    protected override void BuildContent()
    {
        PointCamera(45, 45, 20.2f);
        for (var i = 0; i < 60; i++)
        {
            var (model, walk) = i % 2 == 0 ? ("characters/man_leather", "M_D_Walk") : ("characters/woman_robe", "W_D_Walk");
            var body = PlaceModel(model, walk, (i % 10 - 4.5f) * 1.5f + i % 3 * 0.4f, (i / 10 - 2.5f) * 1.9f, 40 * i);
            _people.Add(body.Transform);
            var plate = Nameplates.Instance!.Get<HUDRoleInfo>(body, body.Transform, 2.35f)!;
            var isWounded = i % 9 == 4;
            var name = NameStarts[i % NameStarts.Length] + NameEnds[i % NameEnds.Length];
            plate.SetName(name, isWounded ? Colors.GetWithColor(Colors.R) : Color.White, 24);
            if (i % 4 == 1) plate.SetHangHuiName(i % 8 == 1 ? "Lamplighters" : "Harbour Watch", Colors.GetWithColor(Colors.P), 20);
            if (!isWounded)
                continue;
            plate.Display.HP = 0.2f + i % 7 * 0.1f;
            plate.lookAtCamera!.Weight = 1;
        }
    }
}
