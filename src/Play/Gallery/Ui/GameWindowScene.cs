using System.Globalization;

namespace Dawnmere.Play.Gallery;

/// <summary>The windows of the world for a hero who has seen something of it. The numbers after the name say which; a villager's
/// stands behind a colon: "windows 167:203".</summary>
public class GameWindowScene : TerrainScene
{
    private static readonly int[] TestedWindows = [(int)UIDefine.eSkillPart, (int)UIDefine.eTaskPart, (int)UIDefine.eNPCDialogPart, (int)UIDefine.eNPCDoingTaskPart,
        (int)UIDefine.ePortableBag, (int)UIDefine.eHeChengPart, (int)UIDefine.eCharactor, (int)UIDefine.eShowDetailAttribPart];

    public override string Name => "windows";

    protected override string Terrain => "town";

    protected virtual int Map => 1;

    public override void TryOut()
    {
        foreach (var window in TestedWindows) Open(window, 203);
    }

    protected override void BuildContent()
    {
        base.BuildContent();
        LoadRecords();
        GameInstance.Game.CurrentSession.roleData = new RoleData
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
            SkillDataListNew = [Skill(100), Skill(101), Skill(102)],
            GoodsDataList =
            [
                Goods(1, 1001, 12, 0), Goods(2, 1005, 8, 1), Goods(3, 1021, 5, 2), Goods(4, 2021, 1, 3), Goods(5, 3011, 1, 4),
                Goods(6, 4001, 14, 5), Goods(7, 4003, 23, 6), Goods(8, 2001, 1, 9), Goods(14, 2022, 1, 10),
                Goods(12, 2021, 1, 0, site: 2), Goods(13, 4001, 9, 1, site: 2), Goods(9, 4002, 40, 0, site: 1), Goods(10, 3021, 1, 1, site: 1), Goods(11, 1002, 30, 2, site: 1),
                .. new[] { 2001, 3002, 3013, 3022, 3032 }.Select(static (goods, i) => new GoodsData { Id = 20 + i, GoodsID = goods, GCount = 1, Using = 1 }),
            ],
            TaskDataList = [new TaskData { DoingTaskID = 1011, DoingTaskVal1 = 10 }, new TaskData { DoingTaskID = 1016, DoingTaskVal1 = 6 }],
        };
        Global.SVLoadAutoFightSettings();
        // The realm would tell what they make of him.
        var sheet = new double[ExtPropIndexes.Max];
        (sheet[ExtPropIndexes.MinAttack], sheet[ExtPropIndexes.MaxAttack], sheet[ExtPropIndexes.MinDefense], sheet[ExtPropIndexes.MaxDefense]) = (30, 35, 14, 18);
        (sheet[ExtPropIndexes.MaxLifeV], sheet[ExtPropIndexes.MaxMagicV], sheet[ExtPropIndexes.HitV]) = (448, 156, 3);
        Global.Data.CurrentRolePropFields = sheet;
        HotfixManager.Instance.Initialize();
        if (ScriptModuleLoader.Load() is not { } module)
            return;
        HotfixManager.Instance.InitApp(module);
        HotfixManager.Instance.InitHotfixUI();
        OpenWindows();
    }

    protected virtual void OpenWindows()
    {
        if (Arguments.Length == 0) Open((int)UIDefine.eNPCSalePart, 203);
        foreach (var parts in Arguments.Select(static word => Array.ConvertAll(word.Split(':'), static part => int.Parse(part, CultureInfo.InvariantCulture))))
            Open(parts[0], parts.ElementAtOrDefault(1));
    }

    private static void Open(int window, int villager) => UIManager.Instance.OpenUI(window, villager, 0);

    private static SkillData Skill(int id) => new() { SkillID = id, SkillType = id, AutoUse = 1 };

    private static GoodsData Goods(int id, int goods, int count, int slot, int site = 0) => new() { Id = id, GoodsID = goods, GCount = count, BagIndex = slot, Site = site };
}
