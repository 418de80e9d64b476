using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Skills;

/// <summary>One skill of the list.</summary>
public sealed class SkillRow : Behaviour
{
    public GButton Button = null!;
    public UISprite Icon = null!;
    public UILabel SkillName = null!, State = null!, KeyName = null!;
    public SceneObject Key = null!;

    /// <param name="key">Null for a skill without one.</param>
    internal void Show(int type, string? key, bool isChosen)
    {
        if (SkillBook.Now(type) is not { } now)
            return;
        var (known, next, level) = (SkillBook.Known(type), SkillBook.Next(type), Global.Data.roleData!.Level);
        Icon.spriteName = ActionBar.IconOf(now.SkillID);
        Icon.color = known != null ? Color.White : Tone.Shade;
        SkillName.text = Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(now.SkillID)?.Name ?? "");
        var canLearn = next != null && level >= next.NeedRoleLevel;
        State.text = known == null && !canLearn ? string.Format(Global.GetLang("{0}级起"), now.NeedRoleLevel)
            : canLearn ? Global.GetLang(known == null ? "可以学习" : "可以提升") : string.Format(Global.GetLang("{0}级"), now.Level);
        State.color = canLearn ? Tone.Good : Tone.Muted;
        Key.SetActive(key != null);
        KeyName.text = key ?? "";
        Button.Pressed = isChosen;
    }
}
