using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One of the pictures in the row over the words, with a number or none.</summary>
public readonly record struct HeadPiece(string Sprite, string Number = "", bool IsState = false);

/// <summary>What hangs over whoever can fight: also the life that is left while it matters, a shield, and a row of what has befallen him.</summary>
public class HUDMonsterInfo : HUDNpcInfo
{
    /// <summary>How fast the bar follows a blow.</summary>
    private const float Speed = 10;

    private const float BarHalf = 33, NumberSize = 18;

    public BatchesSprite? xueTiao, xueTiaoBg, sprHudun, sprHudunBG;

    /// <summary>Its atlas has the pictures of states.</summary>
    public BatchesSprite? state;

    private readonly List<BatchesSprite> _row = [];
    private float _left = 1, _shown = 1, _pitch;
    private int _rowCount;

    /// <summary>From 0 to 1; null for no bar.</summary>
    public void SetLife(double? part, string look = HeadBars.Life)
    {
        Switch(xueTiaoBg, part != null);
        if (part is not { } left)
            return;
        Dress(xueTiao, look);
        // A bar that has just come begins where it belongs.
        if (_left < 0) _shown = (float)left;
        _left = (float)Math.Clamp(left, 0, 1);
    }

    /// <summary>A second, thinner bar.</summary>
    public void SetShield(double? part, string look = HeadBars.Shield)
    {
        Switch(sprHudunBG, part != null);
        if (part is not { } left)
            return;
        Dress(sprHudun, look);
        sprHudun!.cutScale = new Vector3((float)Math.Clamp(left, 0, 1), 1, 1);
    }

    public void SetRow(params ReadOnlySpan<HeadPiece> pieces)
    {
        if (sign == null || state == null)
            return;
        var pitch = SignSize + (pieces is [{ Number.Length: > 0 }, ..] ? NumberSize : Gap);
        IsStale |= (_rowCount, _pitch) != (pieces.Length, pitch);
        (_rowCount, _pitch) = (pieces.Length, pitch);
        for (var i = 0; i < pieces.Length || i < _row.Count; i++)
        {
            if (i == _row.Count) _row.Add(Copy(sign));
            _row[i].Host.SetActive(i < pieces.Length);
            if (i >= pieces.Length)
                continue;
            Show(_row[i], pieces[i].Sprite, SignSize, pieces[i].IsState ? state.atlas : null);
            if (_row[i].Transform.GetChild(0).Host is not { } number)
                continue;
            number.SetActive(pieces[i].Number.Length > 0);
            number.GetComponent<BatchesText>()!.text = pieces[i].Number;
            // Its letters keep the size that they were made for.
            number.Transform.LocalScale = Vector3.One / _row[i].Transform.LocalScale;
        }
    }

    internal override void Forget()
    {
        base.Forget();
        SetRow();
        SetLife(null);
        SetShield(null);
        (_left, _shown) = (-1, -1);
    }

    internal override void Live()
    {
        base.Live();
        if (_shown != _left) _shown = MathF.Abs(_shown - _left) < 0.005f ? _left : float.Lerp(_left, _shown, MathF.Exp(-Speed * GameTime.Delta));
        xueTiao!.cutScale = new Vector3(_shown, 1, 1);
    }

    private protected override void Tint()
    {
        base.Tint();
        foreach (var piece in _row) piece.color = Color.White.WithAlpha(Shade);
    }

    private protected override void Stack(ref float half, ref float top)
    {
        if (_rowCount == 0)
            return;
        var left = (SignSize - _rowCount * _pitch) / 2;
        for (var i = 0; i < _rowCount; i++) _row[i].Transform.LocalPosition = new Vector3(BatchesUtil.Whole(left + i * _pitch), BatchesUtil.Whole(top + SignSize / 2), 0);
        half = Math.Max(half, _rowCount * _pitch / 2);
        top += SignSize + Gap;
    }

    private protected override void Underline()
    {
        lookAtCamera!.Bottom = sprHudunBG!.Host.ActiveSelf ? 18 : xueTiaoBg!.Host.ActiveSelf ? 11 : 0;
        if (lookAtCamera.Bottom > 0) lookAtCamera.Half = Math.Max(lookAtCamera.Half, BarHalf);
    }

    private static void Dress(BatchesSprite? bar, string look)
    {
        if (bar?.sprite?.Data.name != look) bar!.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, look);
    }

    private void Switch(BatchesSprite? bar, bool on)
    {
        IsStale |= bar!.Host.ActiveSelf != on;
        bar.Host.SetActive(on);
    }
}
