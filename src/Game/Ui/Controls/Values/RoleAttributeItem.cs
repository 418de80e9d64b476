namespace Dawnmere.Game;

/// <summary>An attribute of the character. Its owner shows a tooltip while the player presses it.</summary>
public class RoleAttributeItem : Behaviour
{
    public UILabel? Lbl_Name, Lbl_Value;
    public UISprite? Spr_Bak;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private int _propId;

    /// <summary>The attribute to show.</summary>
    public int PropId
    {
        set
        {
            _propId = value;
            UIEventListener.Get(Host).onPress = ShowAttributeTip;
        }
    }

    public void ShowAttributeTip(SceneObject obj, bool isPress) =>
        DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = _propId, ShowFlagUpdate = isPress });
}
