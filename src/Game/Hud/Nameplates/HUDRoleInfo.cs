namespace Dawnmere.Game;

/// <summary>What hangs over players, their heroes and what is left of the dead.</summary>
public sealed class HUDRoleInfo : CombatNameplate
{
    private const string Killed = "hyt_kuloutou", ToKill = "hyt_kuloutou1";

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

    private readonly List<ActivityNameplate> _heads = [];

    public RoleInfoManager.RoleInfoDisplay Display => field ??= new RoleInfoManager.RoleInfoDisplay(this);

    private protected override (BatchesSprite, BatchesSprite) LifeBar => (hp!, hpBg!);

    private protected override (BatchesSprite, BatchesSprite) ShieldBar => (fangHu!, fangHuBg!);

    public void SetHangHuiName(string? name, Color color, int fontSize) => SetLine(textHangHuiName!, name, color, fontSize);

    internal void SetTitle(string? title, Color color, int fontSize) => SetLine(textTitle!, title, color, fontSize);

    /// <summary>So many of the most are done.</summary>
    public void SetKillNum(int count, int most)
    {
        for (var i = 0; i < most || i < skillNum.Count; i++) SetSign(Slot(skillNum, i), i >= most ? null : i < count ? Killed : ToKill);
    }

    /// <summary>The display of an activity with this number; it is made when it is needed.</summary>
    internal T GetHead<T>(int index = 0) where T : ActivityNameplate
    {
        IsStale = true;
        if (index < _heads.Count && _heads[index] is T known)
            return known;
        if (index == 0) ClearHeads();
        var made = CanvasAtlasManager.Instance.CreateDuoBaoBoxHead<T>(typeof(T).Name)!;
        EngineUtils.AddChild(tempObject, made.Host, takeOldTransform: false);
        _heads.Add(made);
        return made;
    }

    internal void ClearHeads()
    {
        IsStale |= _heads.Count > 0;
        foreach (var head in _heads) DestroyNow(head.Host);
        _heads.Clear();
    }

    internal override void Forget()
    {
        base.Forget();
        ClearHeads();
        SetKillNum(0, 0);
        Display.Forget();
    }

    private void SetLine(BatchesText line, string? words, Color color, int fontSize)
    {
        Switch(line.Host, !string.IsNullOrEmpty(words));
        Write(line, words, color, fontSize);
    }

    private protected override void Stack()
    {
        AddLine(textName!, [team, guanZhi], [buffer, gm]);
        AddLine(textHangHuiName!, [ally], []);
        AddLine(textTitle!, [], []);
        AddRow(skillBuffer);
        AddRow(skillNum);
        AddHeads();
        AddPicture(spriteLiLian);
        AddPicture(spriteChengHao);
    }

    /// <summary>Those that are shown stand side by side.</summary>
    private void AddHeads()
    {
        var width = 0f;
        var height = 0f;
        foreach (var head in _heads)
            if (head.Host.ActiveSelf) (width, height) = (width + head.Size.X, Math.Max(height, head.Size.Y));
        if (width == 0)
            return;
        var at = -width / 2;
        var y = AddRoom(width / 2, height);
        foreach (var head in _heads)
        {
            if (!head.Host.ActiveSelf)
                continue;
            head.Transform.LocalPosition = new(BatchesUtil.Whole(at + head.Size.X / 2), BatchesUtil.Whole(y), 0);
            at += head.Size.X;
        }
    }
}
