/*
 * Works out the phase of the treasure raid from the first config row, and turns server messages
 * into events, window calls and the state of carried chests. The times build on each other: the
 * preparation ends PrepareSecs after the start, and the fight FightingSecs after that.
 * AcitivityTimeState compares the clock with them but ignores the weekday, which only
 * IsActivityActive checks. The message handlers get their record from ReadRecord and do nothing
 * more when it is null.
 */
namespace Dawnmere.Game;

public delegate void DelegateRaidersLostVaultTaskBox(List<int>? chests);

public delegate void DelegateRaidersLostVaultTaskExp();

public delegate void DelegateRaidersLostVaultTaskBuff(bool carries);

public delegate void DelegateRaidersLostVaultInfo(string? bestName);

/// <summary>Treasure raid: its schedule, and who carries which chests. The scripts pass the server's messages to it.</summary>
public sealed class RaidersLostVaultLogic
{
    /// <summary>
    /// Raised for each change to the leader's chests, before IsHaveBox and IsHaveBigBox are
    /// updated, so a handler that reads them still sees the old values. The list may be null.
    /// </summary>
    public event DelegateRaidersLostVaultTaskBox? NotifyRaidersLostVaultTaskBox;

    public event DelegateRaidersLostVaultTaskExp? NotifyRaidersLostVaultTaskExp;

    /// <summary>Raised when the leader gets his first chest or loses his last one.</summary>
    public event DelegateRaidersLostVaultTaskBuff? NotifyRaidersLostVaultTaskBuff;

    public event DelegateRaidersLostVaultInfo? NotifyRaidersLostVaultInfo;

    /// <summary>
    /// Value has to give access to the stored tuple itself, not a copy, because the setters below
    /// assign to its fields.
    /// </summary>
    private readonly PerRole<(bool Any, bool Big)> _carriedChests = new();

    public static RaidersLostVaultLogic Instance { get; } = new();

    /// <summary>Whether the leader carries any chest. <see cref="IsHaveBigBox"/> is only about the big one.</summary>
    public bool IsHaveBox { get => _carriedChests.Value.Any; set => _carriedChests.Value.Any = value; }

    public bool IsHaveBigBox { get => _carriedChests.Value.Big; set => _carriedChests.Value.Big = value; }

    /// <summary>
    /// Falls back to today's midnight if there is no config row or TimeOn finds no time. Without a
    /// row, the preparation and the fight last 0 seconds, so all three times coincide and the phase
    /// is 3 all day.
    /// </summary>
    public DateTime GetActivityStartTime =>
        Global.GetCorrectDateTime() is var now && Config is { } raid
            ? CellParser.TimeOn(now, raid.TimePoints, "DuoBaoQiBin") ?? now.Date : now.Date;

    public DateTime GetActivityPrepareTime => GetActivityStartTime.AddSeconds(Config?.PrepareSecs ?? 0);

    public DateTime GetActivityEndTime => GetActivityPrepareTime.AddSeconds(Config?.FightingSecs ?? 0);

    public bool IsActivityActive => CellParser.ContainsDay(Config?.ApplyWeek ?? "", Global.GetCorrectDateTime().DayOfWeek);

    /// <summary>
    /// The start is shown as the config writes it; only the end is calculated and padded, such as
    /// 20:05:00.
    /// </summary>
    public string GetTimeStartToEndString => GetActivityEndTime is var end
        ? $"{Config?.TimePoints}-{string.Format(Global.GetLang("{0:00}:{1:00}:{2:00}"), end.Hour, end.Minute, end.Second)}" : "";

    private static DuoBaoQiBinVO? Config => ConfigDuoBaoQiBin.Instance.GetListDuoBaoQiBinVOCfg()?.FirstOrDefault();

    /// <summary>Returns the phase of today's raid (0 not begun, 1 preparation, 2 fight, 3 over) and when it ends.</summary>
    public void AcitivityTimeState(out DateTime end, out int iState)
    {
        var now = Global.GetCorrectDateTime();
        // With a start at 20:00, 300 seconds of preparation and 1200 of fight, 20:03 gives phase 1
        // until 20:05, 20:10 gives phase 2 until 20:25, and 20:25 itself gives phase 3 until 20:00
        // tomorrow.
        var start = GetActivityStartTime;
        (iState, end) = now < start ? (0, start)
            : now < GetActivityPrepareTime ? (1, GetActivityPrepareTime)
            : now < GetActivityEndTime ? (2, GetActivityEndTime)
            : (3, start.AddDays(1));
    }

    public void CMD_SPR_DUOBAO_GETINFO_Respond(SocketConnectEventArgs e)
    {
        if (ReadRecord<Protocol_GetDuoBaoInfo>(e) is { } info) NotifyRaidersLostVaultInfo?.Invoke(info.LastBestName);
    }

    public void CMD_SPR_DUOBAO_ENTERMAP_Respond(SocketConnectEventArgs e)
    {
        if (ReadRecord<Protocol_EnterDuoBaoMap>(e) is { Result: > 0 }) UIManager.Instance.CloseUIById(UIDefine.eRaidersLostVaultPart);
    }

    public void CMD_SPR_DUOBAO_EXP_NOTIFY_Respond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<Protocol_DuoBao_OnceNotify>(e) != null) NotifyRaidersLostVaultTaskExp?.Invoke();
    }

    public void CMD_SPR_DUOBAO_BOX_CHANGE_Respond(SocketConnectEventArgs e)
    {
        if (ReadRecord<Protocol_DuoBao_BoxChange>(e) is not { } change)
            return;
        // Another role's change only updates the chests over its head. Without role data, the
        // comparison with null sends each message this way.
        if (change.BoxRoleId != Global.Data.roleData?.RoleID)
        {
            Global.Data.GameScene?.UpdateOtherHeadBox(change.BoxRoleId, change.BoxList);
            return;
        }
        // Kept from before the update, so that going from one chest to two, which leaves the flag
        // true, raises no buff event.
        var carried = IsHaveBox;
        Global.Data.GameScene?.UpdateMyHeadBox(change.BoxList);
        NotifyRaidersLostVaultTaskBox?.Invoke(change.BoxList);
        IsHaveBox = change.BoxList is { Count: > 0 };
        // The big chest is the one in the first row of the chest table, so the order of that table
        // matters.
        IsHaveBigBox = change.BoxList != null && ConfigDBQiBinBaoXiang.Instance.GetListDBQiBinBaoXiangVOCfg() is [var big, ..]
            && change.BoxList.Contains(big.ID);
        if (IsHaveBox != carried) NotifyRaidersLostVaultTaskBuff?.Invoke(IsHaveBox);
    }

    public void CMD_SPR_DUOBAO_END_NOTIFY_Respond(SocketConnectEventArgs e)
    {
        if (ReadRecord<Protocol_DuoBao_EndNotify>(e) is not { } result)
            return;
        PlayZoneFacade.CloseFuhuo?.Invoke();
        UIManager.Instance.OpenUI(UIDefine.eRaidersLostVaultPassPart, result);
    }

    public void CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(SocketConnectEventArgs e)
    {
        // Points are divided by this to get cells: 1200 becomes 12.
        const int Cell = 100;
        if (ReadRecord<Protocol_DuoBao_BestBox>(e, logsMissing: false) is not { } chest)
            return;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eSpriteArrowTips)) UIManager.Instance.OpenUI(UIDefine.eSpriteArrowTips);
        UIEventCenter.Instance.Execute(EventType.SpriteArrowTip, chest.Point_X / Cell, chest.Point_Y / Cell);
    }

    /// <summary>
    /// Prefers an object that is already decoded and otherwise decodes the bytes. The waiting sign
    /// is hidden first, so it goes away even if no record results.
    /// </summary>
    private static T? ReadRecord<T>(SocketConnectEventArgs e, bool logsMissing = true) where T : class, new()
    {
        Super.HideNetWaiting();
        var record = e.objectData as T
            ?? (e.bytesData is { } body ? DataHelper.BytesToObject<T>(body, 0, body.Length, SVSocketConnectEventArgs.MaxRecordSize) : null);
        // A record in which all values are default has no bytes.
        if (record == null && e.bytesData is { Length: 0 }) record = new T();
        if (record == null && logsMissing) OBDebug.Log($"{typeof(T).Name} is null");
        return record;
    }
}
