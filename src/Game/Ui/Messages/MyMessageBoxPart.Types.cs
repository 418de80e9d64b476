/*
 * Switches the widgets of the box to suit its type. Setting BoxType stores the value and calls
 * ShowParts, which sets what the types share and then the extras of one type. OnEnter sets the
 * type before it applies its other arguments, so button labels passed there replace those chosen
 * here.
 */
namespace Dawnmere.Game;

// The visible parts of each box type.
public partial class MyMessageBoxPart
{
    /// <summary>From 0 to 14. Other values change nothing.</summary>
    public int BoxType
    {
        get;
        set
        {
            // Stored even when out of range, since OnEnter and the countdown read it later.
            field = value;
            if (value is >= 0 and <= 14) ShowParts(value);
        }
    }

    private void ShowParts(int type)
    {
        CheckBox.Host.SetActive(type is 2 or 8 or 10);
        OkBtn.Host.SetActive(true);
        CancelBtn.Host.SetActive(type != 0);
        ManyCheckBox.SetActive(type is 3 or 4);
        // Types 1, 2 and 11 have no case: they get only the settings above.
        switch (type)
        {
            case 0:
                OkBtn.Transform.LocalPosition = OkBtn.Transform.LocalPosition with { X = 0 };
                break;
            case 3 or 4:
                ShowChoice(mayChoose: type == 3);
                break;
            case 5:
                ShowLongText();
                break;
            case 6:
                OkBtn.Text = Global.GetLang("前往获得");
                break;
            case 7:
                OkBtn.Text = Global.GetLang("购买使用");
                break;
            case 8 or 9 or 10:
                imgMoneyType.OrNull()?.Host.SetActive(type != 10);
                break;
            case 12:
                HintText_Label.Label!.alignment = UITextAlignment.Left;
                HintText_Label.LineHeight = 3;
                break;
            case 13:
                goodsXiaoHaoObject.OrNull()?.SetActive(true);
                break;
            case 14:
                SureBtnXiaoHao.OrNull()?.SetActive(true);
                break;
        }
    }

    /// <summary>Shows the choice between vice leader and leader of a guild. Vice leader may be disabled.</summary>
    private void ShowChoice(bool mayChoose)
    {
        ManyCheckBox_1.Text = Global.GetLang("副会长");
        ManyCheckBox_2.Text = Global.GetLang("会长");
        ManyCheckBox_1.Check = mayChoose;
        ManyCheckBox_2.Check = !mayChoose;
        // Assigned last: Choose, the handler of both boxes, writes None when it runs for an
        // unchecked box, which for type 3 could replace the 1.
        ManyState = mayChoose ? 1 : 2;
        if (mayChoose)
            return;
        ManyCheckBox_1.IsEnabled = false;
        ManyCheckBox_1.CheckChanged = null;
    }

    private void ShowLongText()
    {
        Sprite.OrNull()?.Host.SetActive(true);
        Bak2.OrNull()?.Host.SetActive(true);
        if (!HintText_Label.Label.Exists())
            return;
        HintText_Label.Label.color = Color.White;
        HintText_Label.Label.Resize(456, 130);
        // Without this backdrop the text stays where it was.
        if (Bak2.Exists()) HintText_Label.Transform.LocalPosition = Bak2.Transform.LocalPosition;
    }
}
