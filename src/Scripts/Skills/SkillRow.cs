using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Skills;

/// <summary>One skill of the list.</summary>
public sealed class SkillRow : Behaviour
{
    public GButton Button = null!;
    public UISprite Icon = null!;
    public UILabel SkillName = null!, State = null!, KeyName = null!;
    public SceneObject KeyPlate = null!;

    /// <param name="key">Null for a skill without one.</param>
    internal void Show(int type, string? key, bool isChosen)
    {
        if (ClassSkills.CurrentLevelOf(type) is not { } now)
            return;
        var known = ClassSkills.FindKnown(type);
        var next = ClassSkills.NextLevelOf(type);
        var role = Global.Data.roleData!;
        Icon.spriteName = ActionBar.IconOf(now.SkillID);
        Icon.color = known != null ? Color.White : TextColour.Disabled;
        SkillName.text = Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(now.SkillID)?.Name ?? "");
        var isDue = ClassSkills.HasLevelFor(type);
        var canLearn = ClassSkills.CanLearn(type);
        State.text = canLearn ? Global.GetLang(known == null ? "可以学习" : "可以提升")
            : isDue ? string.Format(Global.GetLang("还差 {0} 金币"), $"{next!.NeedJinBi - role.Money1:N0}")
            : string.Format(Global.GetLang(known == null ? "{0}级起" : "{0}级"), known == null ? now.NeedRoleLevel : now.Level);
        State.color = canLearn ? TextColour.Good : TextColour.Muted;
        KeyPlate.SetActive(key != null);
        KeyName.text = key ?? "";
        Button.Pressed = isChosen;
    }
}
