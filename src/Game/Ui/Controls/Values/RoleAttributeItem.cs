namespace Dawnmere.Game;

/// <summary>A value of the role. While the player holds it, its owner shows what it means.</summary>
public class RoleAttributeItem : Behaviour
{
    public UILabel? Lbl_Name, Lbl_Value;
    public UISprite? Spr_Bak;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private int _propId;

    /// <summary>Which value it shows.</summary>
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
