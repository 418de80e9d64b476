namespace Dawnmere.Game;

/// <summary>What hangs over players, their heroes and what is left of the dead.</summary>
public sealed class HUDRoleInfo : CombatNameplate
{
    private const string DoneKillIcon = "hyt_kuloutou";
    private const string OpenKillIcon = "hyt_kuloutou1";

    /// <summary>A title may be a picture instead.</summary>
    public BatchesText? textHangHuiName, textTitle;
    public BatchesSprite? hp, hpBg, fangHu, fangHuBg, gm, ally, guanZhi, buffer, team;

    /// <summary>Kills that a floor of the tower asks for.</summary>
    public List<BatchesSprite> skillNum = [];

    /// <summary>The title of the training; the other one is worn.</summary>
    public URLSpriteRender? spriteLiLian;

    /// <summary>Both bars: the dead have none.</summary>
    public SceneObject? obj;

    /// <summary>Holds the displays of activities.</summary>
    public SceneObject? tempObject;

    private readonly List<ActivityNameplate> _activityParts = [];

    public RoleInfoManager.RoleInfoDisplay Display => field ??= new RoleInfoManager.RoleInfoDisplay(this);

    private protected override (BatchesSprite, BatchesSprite) LifeBar => (hp!, hpBg!);

    private protected override (BatchesSprite, BatchesSprite) ShieldBar => (fangHu!, fangHuBg!);

    public void SetHangHuiName(string? name, Color color, int fontSize) => SetLine(textHangHuiName!, name, color, fontSize);

    internal void SetTitle(string? title, Color color, int fontSize) => SetLine(textTitle!, title, color, fontSize);

    /// <summary>So many of the most are done.</summary>
    public void SetKillNum(int count, int most)
    {
        for (var i = 0; i < most || i < skillNum.Count; i++) SetIcon(GetOrCopySlot(skillNum, i), i >= most ? null : i < count ? DoneKillIcon : OpenKillIcon);
    }

    /// <summary>The display of an activity with this number; it is made when it is needed.</summary>
    internal T GetActivityPart<T>(int index = 0) where T : ActivityNameplate
    {
        NeedsLayout = true;
        if (index < _activityParts.Count && _activityParts[index] is T known)
            return known;
        if (index == 0) ClearActivityParts();
        var made = CanvasAtlasManager.Instance.CreateDuoBaoBoxHead<T>(typeof(T).Name)!;
        EngineUtils.AddChild(tempObject, made.Host, takeOldTransform: false);
        _activityParts.Add(made);
        return made;
    }

    internal void ClearActivityParts()
    {
        NeedsLayout |= _activityParts.Count > 0;
        foreach (var head in _activityParts) DestroyNow(head.Host);
        _activityParts.Clear();
    }

    internal override void Reset()
    {
        base.Reset();
        ClearActivityParts();
        SetKillNum(0, 0);
        Display.Reset();
    }

    private void SetLine(BatchesText line, string? words, Color color, int fontSize)
    {
        SetVisible(line.Host, !string.IsNullOrEmpty(words));
        SetText(line, words, color, fontSize);
    }

    private protected override void AddParts()
    {
        AddLine(textName!, [team, guanZhi], [buffer, gm]);
        AddLine(textHangHuiName!, [ally], []);
        AddLine(textTitle!, [], []);
        AddRow(skillBuffer);
        AddRow(skillNum);
        AddActivityParts();
        AddImage(spriteLiLian);
        AddImage(spriteChengHao);
    }

    /// <summary>Those that are shown stand side by side.</summary>
    private void AddActivityParts()
    {
        var width = 0f;
        var height = 0f;
        foreach (var head in _activityParts)
            if (head.Host.ActiveSelf) (width, height) = (width + head.Size.X, Math.Max(height, head.Size.Y));
        if (width == 0)
            return;
        var at = -width / 2;
        var y = AddSpace(width / 2, height);
        foreach (var head in _activityParts)
        {
            if (!head.Host.ActiveSelf)
                continue;
            head.Transform.LocalPosition = new(BatchesUtil.SnapToPixel(at + head.Size.X / 2), BatchesUtil.SnapToPixel(y), 0);
            at += head.Size.X;
        }
    }
}
