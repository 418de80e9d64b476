using System.Numerics;
using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Npcs;

/// <summary>A row to choose in a dialog or list, with an icon or quest mark.</summary>
public sealed class DialogOption : Behaviour
{
    public GButton Button = null!;
    public UILabel QuestSign = null!, Text = null!;
    public UISprite Icon = null!;

    /// <param name="sign">"!" or "?" for quests, else the name of a sprite.</param>
    internal void Show(string sign, string text, Action onClick, ActivityTipTypes? dot = null)
    {
        var isQuest = sign.Length == 1;
        QuestSign.text = isQuest ? sign : "";
        Icon.Host.SetActive(!isQuest);
        if (!isQuest) Icon.spriteName = sign;
        Text.text = text;
        RedDots.Attach(this, dot, new Vector2(178, 0));
        Button.OnClick = _ => onClick();
    }
}
