/*
 * Sets the two fixed headings of the window and closes it when a selection event has IDType 0.
 */
namespace Dawnmere.Game;

/// <summary>The window with the bonuses for excellent equipment.</summary>
public class ZhuangBeiZhuoYueBufferPart : DefaultPanel
{
    /// <summary>Texts filled by scripts.</summary>
    public TextBlock? m_txtFirstBuffValue, m_txtSecondBuffValue, m_txtThirdBuffValue;

    /// <summary>
    /// Headings are set only if there are exactly two entries.
    /// </summary>
    public TextBlock[] ConstTexts = [];
    public DPSelectedItemEventHandler? DPSelectedItem;

    public void RefreshUI(int currentZhuoYueLevel)
    {
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (ConstTexts is [var first, var second])
            (first.Text, second.Text) = (Global.GetLang("极品效果加成"), Global.GetLang("[e3a124]加成效果[-]"));
        DPSelectedItem = (_, e) =>
        {
            if (e.IDType == 0) Close();
        };
    }
}
