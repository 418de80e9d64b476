namespace Dawnmere.Game;

/// <summary>Nameplate of players, their companions, and graves.</summary>
public sealed class HUDRoleInfo : CombatNameplate
{
    private const string DoneKillIcon = "hyt_kuloutou";
    private const string MissingKillIcon = "hyt_kuloutou1";

    /// <summary>Guild name, and title as text. A title can also be an image.</summary>
    public BatchesText? textHangHuiName, textTitle;
    public BatchesSprite? hp, hpBg, fangHu, fangHuBg, gm, ally, guanZhi, buffer, team;

    /// <summary>Icons for the kills that a tower floor requires.</summary>
    public List<BatchesSprite> skillNum = [];

    /// <summary>Image of the training title. <see cref="Nameplate.spriteChengHao"/> is the title that the player has chosen.</summary>
    public URLSpriteRender? spriteLiLian;

    /// <summary>Parent of both bars. Hidden for dead players.</summary>
    public SceneObject? obj;

    /// <summary>Parent of the activity parts.</summary>
    public SceneObject? tempObject;

    private readonly List<ActivityNameplate> _activityParts = [];

    public RoleInfoManager.RoleInfoDisplay Display => field ??= new RoleInfoManager.RoleInfoDisplay(this);

    private protected override (BatchesSprite, BatchesSprite) LifeBar => (hp!, hpBg!);

    private protected override (BatchesSprite, BatchesSprite) ShieldBar => (fangHu!, fangHuBg!);

    public void SetHangHuiName(string? name, Color color, int fontSize) => SetLine(textHangHuiName!, name, color, fontSize);

    internal void SetTitle(string? title, Color color, int fontSize) => SetLine(textTitle!, title, color, fontSize);

    /// <summary>Shows the required kills as icons.</summary>
    /// <param name="count">Kills so far.</param>
    /// <param name="max">Required kills.</param>
    public void SetKillNum(int count, int max)
    {
        for (var i = 0; i < max || i < skillNum.Count; i++)
            SetIcon(GetOrCopySlot(skillNum, i), i >= max ? null : i < count ? DoneKillIcon : MissingKillIcon);
    }

    /// <summary>Returns the activity part with this index and creates it if necessary. Returns null if its template is missing.</summary>
    internal T? GetActivityPart<T>(int index = 0) where T : ActivityNameplate
    {
        NeedsLayout = true;
        if (index < _activityParts.Count && _activityParts[index] is T existing)
            return existing;
        if (index == 0) ClearActivityParts();
        if (CanvasAtlasManager.Instance.CreateDuoBaoBoxHead<T>(typeof(T).Name) is not { } created)
            return null;
        EngineUtils.AddChild(tempObject, created.Host, takeOldTransform: false);
        _activityParts.Add(created);
        return created;
    }

    internal void ClearActivityParts()
    {
        NeedsLayout |= _activityParts.Count > 0;
        foreach (var part in _activityParts) DestroyNow(part.Host);
        _activityParts.Clear();
    }

    internal override void Reset()
    {
        base.Reset();
        ClearActivityParts();
        SetKillNum(0, 0);
        Display.Reset();
    }

    private void SetLine(BatchesText line, string? text, Color color, int fontSize)
    {
        SetVisible(line.Host, !string.IsNullOrEmpty(text));
        SetText(line, text, color, fontSize);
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

    /// <summary>Places the visible activity parts side by side.</summary>
    private void AddActivityParts()
    {
        var width = 0f;
        var height = 0f;
        foreach (var part in _activityParts)
            if (part.Host.ActiveSelf) (width, height) = (width + part.Size.X, Math.Max(height, part.Size.Y));
        if (width == 0)
            return;
        var position = -width / 2;
        var y = AddSpace(width / 2, height);
        foreach (var part in _activityParts)
        {
            if (!part.Host.ActiveSelf)
                continue;
            part.Transform.LocalPosition = new(BatchesUtil.SnapToPixel(position + part.Size.X / 2), BatchesUtil.SnapToPixel(y), 0);
            position += part.Size.X;
        }
    }
}
