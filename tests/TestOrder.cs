using System.Security.Cryptography;
using System.Text;
using Dawnmere;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(TestOrder))]
[assembly: TestClassOrderer(typeof(TestOrder))]
[assembly: TestMethodOrderer(typeof(TestOrder))]
[assembly: TestCaseOrderer(typeof(TestOrder))]

namespace Dawnmere;

/// <summary>The same order in every folder and on every machine. With another word in ORDER all of them change places. Runs of one project that are
/// given the same folder in BEGUN share its tests: whoever is done takes the next that nobody has begun.</summary>
public sealed class TestOrder : ITestCollectionOrderer, ITestClassOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    private static readonly string Seed = Environment.GetEnvironmentVariable("ORDER") ?? "";

    private static readonly string? SharedFolder = Environment.GetEnvironmentVariable("BEGUN");

    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> collections)
        where T : ITestCollection => Shuffle(collections, static one => one.TestCollectionDisplayName);

    public IReadOnlyCollection<T?> OrderTestClasses<T>(IReadOnlyCollection<T?> classes) where T : notnull, ITestClass => Shuffle(classes, static one => one?.TestClassName);

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> methods) where T : notnull, ITestMethod => Shuffle(methods, static one => one?.MethodName);

    /// <summary>Asked when a method's turn comes, not before.</summary>
    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> cases) where T : notnull, ITestCase =>
        SharedFolder == null || TryClaim(cases.First().TestMethod!.UniqueID) ? Shuffle(cases, static one => one.TestCaseDisplayName) : [];

    private static bool TryClaim(string method)
    {
        var note = Path.Combine(SharedFolder!, method);
        try
        {
            File.Open(note, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(note))
        {
            return false;
        }
    }

    private static T[] Shuffle<T>(IEnumerable<T> tests, Func<T, string?> name) =>
        [.. tests.OrderBy(test => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Seed + name(test)))), StringComparer.Ordinal)];
}
