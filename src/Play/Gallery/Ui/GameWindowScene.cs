/*
 * Prepares a complete hero without a server and opens game panels for him. BuildContent runs in a
 * fixed order: records, role, fight settings, attributes, scripts, and only then OpenWindows, so
 * that panels find their data when they open. If the scripts do not load, no window opens. Derived
 * scenes replace OpenWindows, Map or Terrain and keep the rest of this preparation.
 */
using System.Globalization;

namespace Dawnmere.Play.Gallery;

/// <summary>Panels of the game for a hero in the middle of the story. Arguments: the panel's number, with an NPC for panels that need one:
/// "windows 167:203".</summary>
public class GameWindowScene : TerrainScene
{
    /// <summary>
    /// TryOut opens these one after another, all with NPC 203. The sale panel is missing here
    /// because OpenWindows shows it when there are no arguments.
    /// </summary>
    private static readonly int[] TestedPanels =
    [
        (int)UIDefine.eSkillPart, (int)UIDefine.eTaskPart, (int)UIDefine.eNPCDialogPart, (int)UIDefine.eNPCDoingTaskPart,
        (int)UIDefine.ePortableBag, (int)UIDefine.eHeChengPart, (int)UIDefine.eCharactor, (int)UIDefine.eShowDetailAttribPart
    ];

    public override string Name => "windows";

    protected override string Terrain => "town";

    protected virtual int Map => 1;

    public override void TryOut()
    {
        foreach (var panel in TestedPanels) OpenPanel(panel, 203);
    }

    protected override void BuildContent()
    {
        base.BuildContent();
        LoadRecords();
        GameInstance.Game.CurrentSession.roleData = CreateRole();
        Global.SVLoadAutoFightSettings();
        Global.Data.CurrentRolePropFields = CreateStats();
        if (LoadScripts()) OpenWindows();
    }

    /// <summary>
    /// Goods are told apart by unique IDs: 1 to 14 for stored ones and 20 to 24 for the five that
    /// are in use. Slots are counted per site, so slot 0 appears in sites 0, 1 and 2, but it must
    /// not repeat within one of them.
    /// </summary>
    private RoleData CreateRole() => new()
    {
        RoleID = 1,
        RoleName = "Aldric",
        Occupation = 0,
        Level = 8,
        MapCode = Map,
        Money1 = 612,
        UserMoney = 10,
        BagNum = 60,
        MaxLifeV = 448,
        MaxMagicV = 156,
        CombatForce = 324,
        CompletedMainTaskID = 1010,
        SkillDataListNew = [CreateSkill(100), CreateSkill(101), CreateSkill(102)],
        GoodsDataList =
        [
            CreateGoods(1, 1001, 12, 0), CreateGoods(2, 1005, 8, 1), CreateGoods(3, 1021, 5, 2), CreateGoods(4, 2021, 1, 3),
            CreateGoods(5, 3011, 1, 4), CreateGoods(6, 4001, 14, 5), CreateGoods(7, 4003, 23, 6), CreateGoods(8, 2001, 1, 9),
            CreateGoods(14, 2022, 1, 10), CreateGoods(12, 2021, 1, 0, site: 2), CreateGoods(13, 4001, 9, 1, site: 2),
            CreateGoods(9, 4002, 40, 0, site: 1), CreateGoods(10, 3021, 1, 1, site: 1), CreateGoods(11, 1002, 30, 2, site: 1),
            .. new[] { 2001, 3002, 3013, 3022, 3032 }
                .Select(static (goods, i) => new GoodsData { Id = 20 + i, GoodsID = goods, GCount = 1, Using = 1 }),
        ],
        TaskDataList =
        [
            new TaskData { DoingTaskID = 1011, DoingTaskVal1 = 10 },
            new TaskData { DoingTaskID = 1016, DoingTaskVal1 = 6 }
        ],
    };

    /// <summary>The attributes that the server computes from the equipment.</summary>
    private static double[] CreateStats()
    {
        // One entry for each index below Max; those not set here stay 0. The maximum life of 448
        // and magic of 156 repeat the numbers in CreateRole and should change with them.
        var stats = new double[ExtPropIndexes.Max];
        stats[ExtPropIndexes.MinAttack] = 30;
        stats[ExtPropIndexes.MaxAttack] = 35;
        stats[ExtPropIndexes.MinDefense] = 14;
        stats[ExtPropIndexes.MaxDefense] = 18;
        stats[ExtPropIndexes.MaxLifeV] = 448;
        stats[ExtPropIndexes.MaxMagicV] = 156;
        stats[ExtPropIndexes.HitV] = 3;
        return stats;
    }

    protected virtual void OpenWindows()
    {
        if (Arguments.Length == 0) OpenPanel((int)UIDefine.eNPCSalePart, 203);
        // Each word opens one panel: "167:203" becomes panel 167 with NPC 203, and "167" alone
        // gets NPC 0. A part that is not a whole number throws.
        foreach (var numbers in Arguments
            .Select(static word => Array.ConvertAll(word.Split(':'), static part => int.Parse(part, CultureInfo.InvariantCulture))))
            OpenPanel(numbers[0], numbers.ElementAtOrDefault(1));
    }

    private static void OpenPanel(int panel, int npc) => UIManager.Instance.OpenUI(panel, npc, 0);

    private static SkillData CreateSkill(int id) => new() { SkillID = id, SkillType = id, AutoUse = 1 };

    private static GoodsData CreateGoods(int id, int goods, int count, int slot, int site = 0) =>
        new() { Id = id, GoodsID = goods, GCount = count, BagIndex = slot, Site = site };
}
