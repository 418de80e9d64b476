using System.Globalization;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>Creates the data of a new character.</summary>
internal static class NewRole
{
    public const int OccupationCount = 3;

    private const int FirstMap = 1;

    /// <summary>Start position in cm, the center of a cell.</summary>
    private const int FirstX = 3250, FirstY = 1450;

    private const int BagSize = 60;

    private const int LifePotion = 1001;
    private const int MagicPotion = 1002;

    /// <summary>By occupation.</summary>
    private static readonly int[] Weapons = [2001, 2002, 2003];

    /// <summary>The basic attack of each occupation.</summary>
    private static readonly int[] FirstSkills = [100, 200, 300];

    /// <summary>A parameter that is 0 on the home server. If it is missing, clients assume a foreign server.</summary>
    private const int ForeignServer = 72;

    /// <param name="opened">The day the world was opened, in the format of the client.</param>
    public static RoleData Create(string name, int sex, int occupation, int zone, string opened, DateTime now) => new()
    {
        RoleName = name,
        RoleSex = sex,
        Occupation = occupation,
        ZoneID = zone,
        MapCode = FirstMap,
        PosX = FirstX,
        PosY = FirstY,
        LifeV = HeroStats.LifeAt(occupation, 1),
        MaxLifeV = HeroStats.LifeAt(occupation, 1),
        MagicV = HeroStats.MagicAt(occupation, 1),
        MaxMagicV = HeroStats.MagicAt(occupation, 1),
        BagNum = BagSize,
        TaskDataList = [],
        GoodsDataList =
        [
            new() { Id = 1, GoodsID = Weapons[occupation], Using = 1, GCount = 1, Binding = 1 },
            new() { Id = 2, GoodsID = LifePotion, GCount = 20, Binding = 1 },
            new() { Id = 3, GoodsID = MagicPotion, GCount = 20, Binding = 1, BagIndex = 1 },
        ],
        SkillDataListNew =
        [
            new() { _SkillID = FirstSkills[occupation], SkillType = FirstSkills[occupation], AutoUse = 1 },
        ],
        DefaultSkillID = FirstSkills[occupation],
        MoneyData = new(),
        RoleCommonUseIntPamams = { [ForeignServer] = 0 },
        KaiFuStartDay = opened,
        RegTime = now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
        listDivine = [], // the client has its two entries already, and adds what it gets
    };
}
