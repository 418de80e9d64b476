using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What hangs over players and their heroes: also a guild. One template has room for all, so that each display can serve anybody.</summary>
public sealed class HUDRoleInfo : HUDMonsterInfo
{
    public BatchesText? textHangHuiName;

    public void SetHangHuiName(string text, Color color)
    {
        textHangHuiName!.Host.SetActive(text.Length > 0);
        Write(textHangHuiName, text, color);
    }

    internal override void Forget()
    {
        base.Forget();
        SetHangHuiName("", Color.White);
    }

    private protected override void Tint()
    {
        base.Tint();
        textHangHuiName!.color = textHangHuiName.color.WithAlpha(Shade);
    }

    private protected override void Stack(ref float half, ref float top)
    {
        if (textHangHuiName is { text.Length: > 0, size: var size })
        {
            textHangHuiName.Transform.LocalPosition = new Vector3(0, BatchesUtil.Whole(top), 0);
            half = Math.Max(half, Beside(size.X / 2, -1, top + size.Y / 2, HeadSign.Ally));
            top += size.Y + Gap;
        }
        base.Stack(ref half, ref top);
    }
}
