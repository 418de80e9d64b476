namespace Dawnmere.Game;

/// <summary>Lets the player choose up to how many stars equipment of one quality is recycled automatically. The parent window stores the
/// choice.</summary>
public class AutoCollectDetilePart : UserControl
{
    private const int Blue = 0;

    public GButton? CloseBtn;
    public UILabel? Title;

    /// <summary>Check boxes by number of stars. The first one means none.</summary>
    public GCheckBox[] CheckBoxs = [];
    public int toggleGroup = 10;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    /// <summary>Equipment quality: 0 blue, 1 purple, 2 orange.</summary>
    public int Type
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = -1;

    private string TypeName => Type switch
    {
        Blue => Global.GetLang("蓝色"),
        1 => Global.GetLang("紫色"),
        2 => Global.GetLang("橙色"),
        _ => "",
    };

    public void RefreshData(int type, int value)
    {
        Type = type;
        if (value >= 0 && value < CheckBoxs.Length)
            CheckBoxs[value].Check = true;
    }

    public override void InitializeComponent()
    {
        if (CloseBtn.Exists())
            CloseBtn.OnClick = _ => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { Type = -1 });
    }

    private void Show()
    {
        if (Title.Exists())
            Title.text = StringUtil.substitute(Global.GetLang("{0}装备自动回收"), TypeName);
        for (var i = 0; i < CheckBoxs.Length; i++)
        {
            var box = CheckBoxs[i];
            var number = i;
            box.Text = i == 0
                ? StringUtil.substitute(Global.GetLang("不回收{0}装备"), TypeName)
                : StringUtil.substitute(Global.GetLang("回收{0}星及以下"), i);
            box.Tag = i;
            box.group = toggleGroup;
            box.CheckChanged = (_, _) => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = number, Type = Type });
            // Blue equipment has at most one star.
            box.IsEnabled = Type != Blue || i < 2;
            if (box._Lable.Exists())
                box._Lable.color = Colors.GetWithColor(box.IsEnabled ? SHColor.BNum : SHColor.JNum);
        }
    }
}
