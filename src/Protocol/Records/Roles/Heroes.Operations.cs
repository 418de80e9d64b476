/*
 * Adds behaviour to the companion data: a cached skill list, a reduced copy for the map and the
 * application of partial updates. Change overwrites just the values named in the message, and new
 * skill text also drops the list cached by BDSkillIDs.
 */
namespace Server.Data;

public partial class HeroData
{
    private List<int>? _skillIds;

    /// <summary>IDs of the companion's skills.</summary>
    public List<int> BDSkillIDs => _skillIds ??= SkillIds.Read(BDSkills);

    /// <summary>
    /// Copies plain values, so a later Change on this object does not reach the copy. The owner
    /// comes from the arguments.
    /// </summary>
    public HeroDataMini ConvertToMini(int ownerId, string? ownerName) => new()
    {
        RoleID = RoleID,
        PosX = PosX,
        PosY = PosY,
        RoleDirection = RoleDirection,
        HeroID = HeroID,
        OwnerID = ownerId,
        OwnerName = ownerName,
    };

    /// <summary>Applies changed values.</summary>
    public void Change(SC_HeroDataChg change)
    {
        foreach (var (key, value) in change.intMemberDict ?? [])
        {
            switch (key)
            {
                case HeroFieldsConsts.RoleID: RoleID = (int)value; break;
                case HeroFieldsConsts.AIMode: AIMode = (int)value; break;
                case HeroFieldsConsts.PosX: PosX = (int)value; break;
                case HeroFieldsConsts.PosY: PosY = (int)value; break;
                case HeroFieldsConsts.RoleDirection: RoleDirection = (int)value; break;
                case HeroFieldsConsts.LifeV: LifeV = (int)value; break;
                // Stored without the cast to int, as is RealiveTicks, so large tick values are not
                // cut off.
                case HeroFieldsConsts.HTSkillCD: HTSkillCD = value; break;
                case HeroFieldsConsts.HeroID: HeroID = (int)value; break;
                case HeroFieldsConsts.MaxLifeV: MaxLifeV = (int)value; break;
                case HeroFieldsConsts.RealiveTicks: RealiveTicks = value; break;
                case HeroFieldsConsts.TeHuiGift: TeHuiGift = (int)value; break;
            }
        }
        if (change.stringMemberDict is not { } texts || !texts.TryGetValue(HeroFieldsConsts.BDSkill, out var skills)) return;
        BDSkills = skills;
        // Without this reset BDSkillIDs would keep returning the old skills. Code that sets
        // BDSkills directly does not clear the list.
        _skillIds = null;
    }
}

public partial class HeroDataMini
{
    /// <summary>Returns when a status effect ends; 0 if it is not active.</summary>
    public long GetStateTicks(int state) => StateTicks.GetValueOrDefault(state);
}
