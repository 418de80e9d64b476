namespace Dawnmere.Game;

/// <summary>How long a clip lasts that the loaded model may not have.</summary>
[Table("SkeletonAnimClip", "Clip", Key = "Name")]
public sealed class AnimClipData : XmlRow
{
    [Column] public int ID;
    [Column("Name")] public string AnimName = "";
    [Column] public float Length;
}
