namespace Dawnmere.Game;

/// <summary>Explains one state that is on the player's role: its name, what it does, and how long it lasts.</summary>
public sealed class GBuffTips : DefaultPanel
{
    private const int ItemBuff = 6;
    private const int DailyBuff = 7;
    private const int WorldLevelBuff = 18;
    private const int EqualityBuff = 19;
    private const int Margin = 80;
    private const int Gap = 20;
    private const int SecondsPerMinute = 60;
    private const int SecondsPerHour = 3600;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    public UISprite Bak = null!;

    /// <summary>Its name, what it does, and the time that is left.</summary>
    public TextBlock txtTitle = null!, txtResult = null!, txtShengyuTime = null!;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        DPSelectedItem = (_, e) =>
        {
            if (e is { IDType: 0, ID: 0 }) Close();
        };
        if (args is [int buffer, ..]) RenderTips(buffer);
    }

    public void RenderTips(int bufferID)
    {
        SetText(bufferID);
        SetPropsPanel();
        UIEventListener.Get(Bak.Host).onClick = _ => CloseUI();
    }

    public void CloseUI() => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = 0 });

    public void SetText(int bufferID)
    {
        if (bufferID < 1 || Global.GetBufferDataByID(bufferID) is not { } state)
            return;
        (txtTitle.Text, txtResult.Text) = Describe(state);
        var left = Math.Max((state.BufferSecs * 1000.0 - (Global.GetCorrectLocalTime() - state.StartTime)) / 1000, 0);
        if (bufferID is WorldLevelBuff or DailyBuff) txtShengyuTime.Text = Global.GetLang("永久");
        else ShowTime(left);
    }

    /// <summary>Its time does not run by itself: whoever shows it beside a clock tells what that says.</summary>
    /// <param name="left">In seconds.</param>
    public void ShowTime(double left) => txtShengyuTime.Text = left == 0 ? ""
        : left < SecondsPerHour ? string.Format(Global.GetLang("剩余时间：{0}分钟{1}秒"), (int)left / SecondsPerMinute, (int)left % SecondsPerMinute)
        : string.Format(Global.GetLang("剩余时间：{0}小时{1}分钟{2}秒"), (int)left / SecondsPerHour, (int)left % SecondsPerHour / SecondsPerMinute, (int)left % SecondsPerMinute);

    /// <summary>The ground takes the size of the texts.</summary>
    public void SetPropsPanel()
    {
        (txtShengyuTime.X, txtShengyuTime.Y, txtShengyuTime.Z) = (txtResult.X, txtResult.Y - txtResult.ActualHeight - Gap, 0);
        Bak.Transform.LocalScale = System.Numerics.Vector3.One;
        Bak.Resize((int)txtResult.ActualWidth + Margin, (int)txtResult.ActualHeight + Margin);
    }

    private static (string Title, string Text) Describe(BufferData state) => state.BufferID switch
    {
        // The table knows what these do in its realm: here 14 raises defence alone.
        11 or 12 or 14 or 24 when FindBuffTexts(state.BufferID) is { Text.Length: > 0 } words => words,
        11 => (Global.GetLang("守护之魂"), Global.GetLang("吸收一定比例的伤害,持续一段时间")),
        12 => (Global.GetLang("生命之光"), Global.GetLang("提升人物一定比例的生命上限,持续一段时间")),
        14 => (Global.GetLang("战神之力"), Global.GetLang("提升人物的攻击防御值,持续一段时间")),
        24 => (Global.GetLang("沉默"), Global.GetLang("沉默期间，角色无法施放任何技能，只可进行普通攻击")),
        WorldLevelBuff when FindItemTexts(Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("WorldLevelGoodsIDs"))) is { } goods =>
            (goods.Title, $"{goods.Text}{state.BufferVal}%"),
        EqualityBuff when FindItemTexts(Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("PingBanBuff")?.Split(',')[0])) is { } goods => goods,
        ItemBuff when FindItemTexts((int)(state.BufferVal - (int)state.BufferVal >> 32)) is { } goods => goods,
        not ItemBuff when FindItemTexts((int)state.BufferVal) is { } goods => goods,
        // What comes from a skill and not from goods has its words in the table of states.
        _ => FindBuffTexts(state.BufferID) ?? ("", ""),
    };

    private static (string Title, string Text)? FindBuffTexts(int state) =>
        ConfigBuffer.Instance.GetBufferVODataById(state) is { } row ? (Global.GetLang(row.Name), Global.GetLang(row.Desc)) : null;

    private static (string Title, string Text)? FindItemTexts(int id) =>
        ConfigGoods.GetGoodsXmlNodeByID(id) is { } row ? (Global.GetLang(row.Title), Global.GetLang(row.Description)) : null;
}
