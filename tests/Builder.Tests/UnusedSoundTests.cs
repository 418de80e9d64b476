using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Dawnmere.Engine;
using KyAudio;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

public sealed class UnusedSoundTests(GamePackage package)
{
    /// <summary>Warrior, mage and ranger, as men and women.</summary>
    private const int Voices = 6;

    /// <summary>Whatever lies in the package is asked for by a row, by a scene or panel, or by code.</summary>
    [Fact]
    public void Nobody_makes_a_sound_that_is_never_heard()
    {
        Assert.Empty(package.Report.Errors);
        HashSet<string> wanted = [.. ConfigSounds.DeathClips[..Voices], .. ConfigSounds.RoleInjureClips[..Voices]
            .SelectMany(static cries => cries), $"{new DefaultPanel().m_OpenSound}".ToLowerInvariant()];
        foreach (var file in Directory.GetFiles(GamePackage.Content, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetExtension(file) is ".xml" or ".scene" or ".prefab"))
            foreach (Match said in Regex.Matches(File.ReadAllText(file), """\w*(?:Sound|Music)\w*="([^"]+)"""))
                wanted.UnionWith(file.EndsWith(".prefab") ? [said.Groups[1].Value.ToLowerInvariant()] : said.Groups[1].Value.Split('|', ','));
        foreach (var module in new[] { typeof(KyAudioManager), typeof(Scripts.Net.Commands) })
            wanted.UnionWith(TextsIn(module.Assembly.Location));
        wanted.UnionWith(from ground in new[] { "grass", "sand", "stone", "wood" }
                         where wanted.Contains(ground)
                         from foot in "LR"
                         from number in "12"
                         select $"{ground}_run_{foot}{number}");
        var packed = from file in Directory.GetFiles(Device.StreamingAssetsPath + "/Audio", "*.awb", SearchOption.AllDirectories) select Path.GetFileNameWithoutExtension(file);
        Assert.Empty(packed.Where(sound => !wanted.Contains(sound) && !sound.StartsWith("ZuoQi_Run_")).Order());
    }

    [Theory]
    [InlineData("town", "grass sand stone")]
    [InlineData("forest", "grass sand wood")]
    [InlineData("cave", "stone")]
    [InlineData("mere", "grass sand stone wood")]
    public void Each_land_is_heard_where_one_walks(string land, string steps)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        SceneObject.Instantiate(KyAssetBundleLoader.Open($"Map/{land}.awb")!.LoadAll<SceneObject>().Find(static scene => scene.Name == "scene")!);
        var places = from x in Enumerable.Range(0, 64) from z in Enumerable.Range(0, 64) select WalkSurface.StepSoundAt(x * 2 + 0.5f, z * 2 + 0.5f);
        Assert.Equal(steps, string.Join(' ', places.Distinct().Where(static sound => sound != "").Order()));
        World.Clear(survivorsToo: true);
    }

    /// <summary>Every text that some line of a program uses; constants that none uses are not among them.</summary>
    private static IEnumerable<string> TextsIn(string program)
    {
        using var file = new PEReader(File.OpenRead(program));
        var reader = file.GetMetadataReader();
        for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = reader.GetNextHandle(text))
            yield return reader.GetUserString(text);
    }
}
