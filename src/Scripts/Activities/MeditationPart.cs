namespace Dawnmere.Scripts.Activities;

/// <summary>Shows how long the hero has meditated and what he gets for it at his level.</summary>
public sealed class MeditationPart : ActivityPart
{
    private const int SecondsPerMinute = 60;

    /// <param name="args">How many seconds the hero has meditated, in two parts that are added.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [long first, long second, ..])
            return;
        var seconds = Math.Clamp(first + second, 0, Global.ConstMaxMingXiang);
        var experience = Global.GetMingXiangExpr(out var coins, out _);
        var minutes = seconds / SecondsPerMinute;
        Info.Title.text = Global.GetLang("冥想");
        Info.Description.text = Global.GetLang("英雄在安静中成长。");
        Info.ShowText(UIHelper.FormatSecs3(seconds));
        Info.ShowRewards((AwardsTypes.Exp, experience * minutes), (AwardsTypes.BindJinBi, coins * minutes));
    }
}
