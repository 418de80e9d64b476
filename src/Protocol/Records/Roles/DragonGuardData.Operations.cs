/*
 * Gives the dragon guardian its parsed skill list and applies partial updates from the server.
 * BDSkillIDs parses BDSkills on first use and keeps the result until Change replaces the text.
 */
namespace Dawnmere.Protocol;

public partial class DragonGuardData
{
    private List<int>? _skillIds;

    /// <summary>IDs of the guardian's skills.</summary>
    public List<int> BDSkillIDs => _skillIds ??= SkillIds.Read(BDSkills);

    /// <summary>Applies changed values.</summary>
    public void Change(SC_DGDataChg change)
    {
        // A missing dictionary counts as empty, and unknown keys are ignored.
        foreach (var (key, value) in change.intMemberDict ?? [])
        {
            switch (key)
            {
                case DGFieldsConsts.DGID: DGID = (int)value; break;
                case DGFieldsConsts.TeHuiGift: TeHuiGift = (int)value; break;
            }
        }
        if (change.stringMemberDict is not { } texts || !texts.TryGetValue(DGFieldsConsts.BDSkill, out var skills)) return;
        BDSkills = skills;
        _skillIds = null;
    }
}
