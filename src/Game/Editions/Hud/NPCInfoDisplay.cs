using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the name of a character that is part of the scenery.</summary>
public sealed class NPCInfoDisplay : NameDisplay
{
    public string NPCNameText = "";

    /// <summary>Position for the name the next time it is shown, if <see cref="isDiaoXiang"/> is set.</summary>
    [NotSerialized] public Vector3 Vpos3;
    [NotSerialized] public bool isDiaoXiang;

    public UILabel? NPCName => Label;

    private protected override GspriteDisplay Kind => GspriteDisplay.NPC;

    private protected override (SceneObject?, string) Source =>
        (Resources.Load<SceneObject>("Prefabs/FollowInfo/NPCInfo"), "Label_NPCName");

    /// <summary>Sets another position for the name. Takes effect when the name is shown again.</summary>
    public void SetPostion(Vector3 position) => (Vpos3, isDiaoXiang) = (position, true);

    private protected override void Write(UILabel label)
    {
        (label.text, label.color) = (Global.GetLang(NPCNameText), new Color(0, 1, 0));
        if (isDiaoXiang) label.Transform.LocalPosition = Vpos3;
        isDiaoXiang = false;
    }
}
