using System.Numerics;
using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Something that one can ask a villager for.</summary>
public sealed class DialogOption : Behaviour
{
    public GButton Button = null!;
    public UILabel QuestSign = null!, Text = null!;
    public UISprite Icon = null!;

    /// <param name="sign">"!" or "?" for quests, else the name of a picture.</param>
    internal void Show(string sign, string text, Action chosen, ActivityTipTypes? dot = null)
    {
        var isQuest = sign.Length == 1;
        QuestSign.text = isQuest ? sign : "";
        Icon.Host.SetActive(!isQuest);
        if (!isQuest) Icon.spriteName = sign;
        Text.text = text;
        RedDots.Attach(this, dot, new Vector2(178, 0));
        Button.OnClick = _ => chosen();
    }
}
