using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>What the game loads while it runs, signed with this machine's key: the scripts, and the patches for the program
/// itself. They are built beside the program, which knows nothing of them.</summary>
internal sealed class ModulePlan(SourceFolder content)
{
    /// <summary>Below the sources.</summary>
    public const string Key = "../build/keys/module.private";

    private static readonly (string Project, string Target)[] Modules = [("Scripts", ScriptModuleLoader.ModuleName), ("Patches", ScriptModuleLoader.PatchModuleName)];

    /// <summary>None for an edition without scripts of its own.</summary>
    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var key = content.At(Key);
        foreach (var (project, target) in Modules)
        {
            var source = content.At($"../src/{project}");
            var assembly = content.At($"../build/scripts/Dawnmere.{project}.dll");
            if (!Directory.Exists(source))
                continue;
            if (File.Exists(assembly) && File.Exists(key))
                yield return new BuildItem(target, [assembly, key], _ => new SignedModule(File.ReadAllBytes(assembly), DateTime.UtcNow).Sign(File.ReadAllBytes(key), target));
            else
                report.Error(source, 0, $"it is not built: dotnet build -c Release src/{project}");
        }
    }
}
