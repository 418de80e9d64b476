using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>The scripts that the game loads while it runs, signed with this machine's key. They are built beside the program,
/// which knows nothing of them.</summary>
internal sealed class ModulePlan(SourceFolder content)
{
    /// <summary>None for an edition without scripts of its own.</summary>
    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var (source, assembly, key) = (content.At("../src/Scripts"), content.At("../build/scripts/Dawnmere.Scripts.dll"), content.At("../build/keys/module.private"));
        if (!Directory.Exists(source))
            yield break;
        if (File.Exists(assembly) && File.Exists(key))
            yield return new BuildItem(ModuleFile.Name, [assembly, key], _ => new SignedModule(File.ReadAllBytes(assembly), DateTime.UtcNow).Sign(File.ReadAllBytes(key)));
        else
            report.Error(source, 0, "the scripts are not built: dotnet build -c Release src/Scripts");
    }
}
