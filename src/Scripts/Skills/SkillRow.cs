using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Skills;

/// <summary>A skill in the list of the skill window.</summary>
public sealed class SkillRow : Behaviour
{
    public GButton Button = null!;
    public UISprite Icon = null!;
    public UILabel SkillName = null!, State = null!, KeyName = null!;
    public SceneObject KeyPlate = null!;

    /// <param name="key">Null if the skill is not on the action bar.</param>
    internal void Show(int type, string? key, bool isSelected)
    {
        if (ClassSkills.CurrentLevelOf(type) is not { } current)
            return;
        var learned = ClassSkills.FindLearned(type);
        var next = ClassSkills.NextLevelOf(type);
        var role = Global.Data.roleData!;
        Icon.spriteName = ActionBar.IconOf(current.SkillID);
        Icon.color = learned != null ? Color.White : TextColour.Disabled;
        SkillName.text = Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(current.SkillID)?.Name ?? "");
        var canLearn = ClassSkills.CanLearn(type);
        if (canLearn) State.text = Global.GetLang(learned == null ? "可以学习" : "可以提升");
        else if (ClassSkills.HasLevelFor(type))
            State.text = string.Format(Global.GetLang("还差 {0} 金币"), $"{next!.NeedJinBi - role.Money1:N0}");
        else if (learned == null) State.text = string.Format(Global.GetLang("{0}级起"), current.NeedRoleLevel);
        else State.text = string.Format(Global.GetLang("{0}级"), current.Level);
        State.color = canLearn ? TextColour.Good : TextColour.Muted;
        KeyPlate.SetActive(key != null);
        KeyName.text = key ?? "";
        Button.Pressed = isSelected;
    }
}
