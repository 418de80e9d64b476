/*
 * Keeps a selected state and shows it through the text colour and pressed look of the value
 * button.
 */
namespace Dawnmere.Game;

/// <summary>A selectable value with a button that confirms it.</summary>
public class RoleAttributeDetailPartItem : UserControl
{
    private const uint Orange = 0xF29E3C;

    public GButton? _Attribute, _Submit;
    public ShowNetImage? _Bak;

    // Filled by the owner.
    public TextBlock? LabelText;
    public int tag;
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    public bool ToggleState
    {
        get;
        set
        {
            // Setting the same value again does not touch the button.
            if (field == value)
                return;
            // Stored before the button check, so the state is kept even without a button.
            field = value;
            if (!_Attribute.Exists())
                return;
            _Attribute.Pressed = value;
            _Attribute.TextColor = value ? Color.White : KyUITool.HexToColorEx(Orange);
        }
    }

    public override void InitializeComponent()
    {
        base.InitializeComponent();
        foreach (var button in new[] { _Attribute, _Submit })
            if (button.Exists())
                button.TextColor = KyUITool.HexToColorEx(Orange);
        if (_Bak.Exists())
            _Bak.URL = Global.GetGameResImageString("Item_bak280x87.png");
    }
}
