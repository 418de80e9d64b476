namespace Dawnmere.Game;

/// <summary>Tooltip of a buff: its name, effect and remaining time.</summary>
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

    /// <summary>Name, effect, and remaining time.</summary>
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
        var remaining = Math.Max((state.BufferSecs * 1000.0 - (Global.GetCorrectLocalTime() - state.StartTime)) / 1000, 0);
        if (bufferID is WorldLevelBuff or DailyBuff) txtShengyuTime.Text = Global.GetLang("永久");
        else ShowTime(remaining);
    }

    /// <summary>Sets the remaining time. It does not count down by itself, so callers that show a clock beside it have to update
    /// it.</summary>
    /// <param name="remaining">In seconds.</param>
    public void ShowTime(double remaining)
    {
        var hours = (int)remaining / SecondsPerHour;
        var minutes = (int)remaining % SecondsPerHour / SecondsPerMinute;
        var seconds = (int)remaining % SecondsPerMinute;
        if (remaining == 0) txtShengyuTime.Text = "";
        else if (remaining < SecondsPerHour) txtShengyuTime.Text = string.Format(Global.GetLang("剩余时间：{0}分钟{1}秒"), minutes, seconds);
        else txtShengyuTime.Text = string.Format(Global.GetLang("剩余时间：{0}小时{1}分钟{2}秒"), hours, minutes, seconds);
    }

    /// <summary>Fits the background to the texts.</summary>
    public void SetPropsPanel()
    {
        (txtShengyuTime.X, txtShengyuTime.Y, txtShengyuTime.Z) = (txtResult.X, txtResult.Y - txtResult.ActualHeight - Gap, 0);
        Bak.Transform.LocalScale = System.Numerics.Vector3.One;
        Bak.Resize((int)txtResult.ActualWidth + Margin, (int)txtResult.ActualHeight + Margin);
    }

    private static (string Title, string Text) Describe(BufferData state) => state.BufferID switch
    {
        // Prefer the texts of the buff table: on this server, number 14 raises only the defence.
        11 or 12 or 14 or 24 when FindBuffTexts(state.BufferID) is { Text.Length: > 0 } texts => texts,
        11 => (Global.GetLang("守护之魂"), Global.GetLang("吸收一定比例的伤害,持续一段时间")),
        12 => (Global.GetLang("生命之光"), Global.GetLang("提升人物一定比例的生命上限,持续一段时间")),
        14 => (Global.GetLang("战神之力"), Global.GetLang("提升人物的攻击防御值,持续一段时间")),
        24 => (Global.GetLang("沉默"), Global.GetLang("沉默期间，角色无法施放任何技能，只可进行普通攻击")),
        WorldLevelBuff when FindConfiguredItemTexts("WorldLevelGoodsIDs") is { } goods =>
            (goods.Title, $"{goods.Text}{state.BufferVal}%"),
        EqualityBuff when FindConfiguredItemTexts("PingBanBuff") is { } goods => goods,
        ItemBuff when FindItemTexts((int)(state.BufferVal - (int)state.BufferVal >> 32)) is { } goods => goods,
        not ItemBuff when FindItemTexts((int)state.BufferVal) is { } goods => goods,
        // Buffs from skills have no item, so their texts come from the buff table.
        _ => FindBuffTexts(state.BufferID) ?? ("", ""),
    };

    private static (string Title, string Text)? FindBuffTexts(int state) =>
        ConfigBuffer.Instance.GetBufferVODataById(state) is { } row ? (Global.GetLang(row.Name), Global.GetLang(row.Desc)) : null;

    /// <summary>Returns the texts of the first item in a system parameter, or null.</summary>
    private static (string Title, string Text)? FindConfiguredItemTexts(string parameter) =>
        FindItemTexts(Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName(parameter)?.Split(',')[0]));

    private static (string Title, string Text)? FindItemTexts(int id) =>
        ConfigGoods.GetGoodsXmlNodeByID(id) is { } row ? (Global.GetLang(row.Title), Global.GetLang(row.Description)) : null;
}
