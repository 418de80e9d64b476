namespace Dawnmere.Game;

/// <summary>Message that a skill has gained a level.</summary>
public class SkillUpHintIcon : UserControl
{
    public TextBlock? HintText;
    public ShowNetImage? HintImage;
    public TweenAlpha? mTween;
    public UILabel? Level;

    /// <summary>Shows the message, which fades out and is then destroyed.</summary>
    /// <param name="duration">Length of the fade in seconds.</param>
    /// <param name="startDaly">Seconds until it starts.</param>
    public void InitInfo(MagicInfoVO? magicInfo, int Lv, float duration, float startDaly)
    {
        if (magicInfo == null)
            return;
        if (HintText.Exists())
            HintText.Text = StringUtil.substitute(Global.GetLang("{0}等级提升"), Global.GetLang(magicInfo.Name));
        if (Level.Exists())
            Level.text = string.Format(Global.GetLang("{0}级"), Lv);
        if (HintImage.Exists())
            HintImage.URL = $"NetImages/GameRes/Images/Skill/{magicInfo.ID}.png";
        if (!mTween.Exists())
            return;
        mTween.from = 1;
        mTween.to = 0;
        mTween.duration = duration;
        mTween.delay = startDaly;
        mTween.SetOnFinished(Distroy);
        mTween.PlayForward();
        mTween.ResetToBeginning();
    }

    public void Distroy() => Destroy(Host);
}
