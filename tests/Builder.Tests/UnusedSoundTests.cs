using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Dawnmere.Engine;
using KyAudio;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The sounds of the package, compared with those that the game plays.</summary>
public sealed class UnusedSoundTests(GamePackage package)
{
    /// <summary>Warrior, mage and ranger, male and female.</summary>
    private const int VoiceCount = 6;

    /// <summary>Every sound in the package must be used by a table, a scene, a panel or code.</summary>
    [Fact]
    public void Package_has_no_unused_sound()
    {
        Assert.Empty(package.Report.Errors);
        HashSet<string> usedSounds = [.. ConfigSounds.DeathClips[..VoiceCount], .. ConfigSounds.RoleInjureClips[..VoiceCount]
            .SelectMany(static cries => cries), $"{new DefaultPanel().m_OpenSound}".ToLowerInvariant()];
        foreach (var file in Directory.GetFiles(GamePackage.Content, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetExtension(file) is ".xml" or ".scene" or ".prefab"))
            foreach (Match match in Regex.Matches(File.ReadAllText(file), """\w*(?:Sound|Music)\w*="([^"]+)"""))
                usedSounds.UnionWith(file.EndsWith(".prefab")
                    ? [match.Groups[1].Value.ToLowerInvariant()]
                    : match.Groups[1].Value.Split('|', ','));
        foreach (var module in new[] { typeof(KyAudioManager), typeof(Scripts.Net.ServerCommands) })
            usedSounds.UnionWith(GetStringLiterals(module.Assembly.Location));
        var stepSounds = from ground in new[] { "grass", "sand", "stone", "wood" }
                         where usedSounds.Contains(ground)
                         from foot in "LR"
                         from number in "12"
                         select $"{ground}_run_{foot}{number}";
        usedSounds.UnionWith(stepSounds.ToList());
        var packageSounds = Directory.GetFiles(Device.StreamingAssetsPath + "/Audio", "*.awb", SearchOption.AllDirectories)
            .Select(Path.GetFileNameWithoutExtension).OfType<string>();
        Assert.Empty(packageSounds.Where(sound => !usedSounds.Contains(sound) && !sound.StartsWith("ZuoQi_Run_")).Order());
    }

    [Theory]
    [InlineData("town", "grass sand stone")]
    [InlineData("forest", "grass sand wood")]
    [InlineData("cave", "stone")]
    [InlineData("mere", "grass sand stone wood")]
    public void Map_has_the_expected_step_sounds(string map, string expected)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        var sceneObjects = KyAssetBundleLoader.Open($"Map/{map}.awb")!.LoadAll<SceneObject>();
        SceneObject.Instantiate(sceneObjects.Find(static scene => scene.Name == "scene")!);
        var sounds = from x in Enumerable.Range(0, 64)
                     from z in Enumerable.Range(0, 64)
                     select WalkSurface.StepSoundAt(x * 2 + 0.5f, z * 2 + 0.5f);
        Assert.Equal(expected, string.Join(' ', sounds.Distinct().Where(static sound => sound != "").Order()));
        World.Clear(survivorsToo: true);
    }

    /// <summary>Returns all string literals that the code of an assembly uses. Constants that are never used are not among them.</summary>
    private static IEnumerable<string> GetStringLiterals(string assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var reader = file.GetMetadataReader();
        for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = reader.GetNextHandle(text))
            yield return reader.GetUserString(text);
    }
}
