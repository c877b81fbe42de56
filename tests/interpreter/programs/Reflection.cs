/*
 * Inspects and drives a small set of types through reflection, delegates, attributes, JSON and
 * embedded resources. Hero, Wizard, Spell and Element are the subjects, and their modifiers,
 * overloads and attributes decide what the lookups in Reflection find. The public methods of
 * Reflection create their own objects and return the findings as one string. Adding a member, an
 * overload or a subclass to a subject type can therefore change several results.
 */
using System.ComponentModel;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Programs;

[AttributeUsage(AttributeTargets.All, AllowMultiple = true)]
public sealed class TagAttribute(string name, params int[] numbers) : Attribute
{
    public string Name => name;
    public int[] Numbers => numbers;
    public Type? Kind { get; set; }
    /// <summary>
    /// Named attribute arguments can set a public writable field as well as a property, which is
    /// how Friday gets here.
    /// </summary>
    public DayOfWeek Day;
}

[Tag("hero", 1, 2, Kind = typeof(List<int>), Day = DayOfWeek.Friday)]
[Description("a hero")]
public class Hero
{
    [Tag("level")] public int Level = 1;
    public string Name { get; set; } = "h";
    [JsonIgnore] public int Secret { get; set; } = 5;
    public List<int> Scores { get; set; } = [];
    protected double Speed = 2.5;
    public static int Count;

    public Hero() { }
    public Hero(string name, int level) { Name = name; Level = level; }

    /// <summary>
    /// Attack(5, "axe") on a hero of level 3 gives 5 * 3 + 3 = 18.
    /// </summary>
    [Tag("attack", 9)] public virtual int Attack(int power, string with = "sword") => power * Level + with.Length;
    public int Attack() => 0;
    public static string Make<T>(T value) => typeof(T).Name + value;
}

/// <summary>
/// The override ignores the level and the weapon, so a power of 5 gives -5. Mana can be set from
/// outside only through reflection.
/// </summary>
public class Wizard : Hero { public override int Attack(int power, string with) => -power; public int Mana { get; private set; } = 30; }
public enum Element { Fire = 3, Water = 5 }
public record Spell(string Name, int Cost, Element Element) { public Dictionary<string, double> Effects { get; init; } = []; }

public static class Reflection
{
    /// <summary>
    /// DeclaredOnly hides inherited members, and without Static the lookups skip Count and Make.
    /// NonPublic is needed to reach the protected Speed.
    /// </summary>
    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    class Nested<T> { public class Deeper { } }

    public static string Names() => string.Join(' ', typeof(Hero).FullName, typeof(Nested<int>).Name, typeof(Nested<>).FullName, typeof(Nested<string>.Deeper).Name, typeof(Hero[]).Name, typeof(Element).Namespace, new Wizard().GetType().Name,
        typeof(Wizard).BaseType!.Name, typeof(Nested<int>).GetGenericTypeDefinition() == typeof(Nested<>), typeof(Nested<>).IsGenericTypeDefinition, typeof(List<Hero>).GetGenericArguments()[0].Name);

    /// <summary>
    /// A static class is compiled as abstract and sealed, so IsAbstract is True for Reflection.
    /// </summary>
    public static string Kinds() => $"{typeof(Element).IsEnum} {typeof(Hero).IsClass} {typeof(Wizard).IsSubclassOf(typeof(Hero))} {typeof(Hero).IsAssignableFrom(typeof(Wizard))} {typeof(Hero).IsAssignableFrom(typeof(string))} {typeof(TagAttribute).IsSealed} {typeof(Reflection).IsAbstract} {typeof(Hero).IsValueType} {typeof(Hero).IsInstanceOfType(new Wizard())}";

    public static string Fields()
    {
        var hero = new Hero("ann", 4);
        FieldInfo level = typeof(Hero).GetField("Level")!;
        // GetValue returns a boxed int, which must be unboxed before adding. Level goes from 4 to
        // 7 on this one object.
        level.SetValue(hero, (int)level.GetValue(hero)! + 3);
        // Without flags GetFields returns public fields, static ones included, so the list is
        // "Count,Level" and leaves out the protected Speed.
        string names = string.Join(',', typeof(Hero).GetFields().Select(f => f.Name).Order());
        return $"{hero.Level} {names} {level.FieldType.Name} {typeof(Hero).GetField("Speed", Own)!.GetValue(hero)} {typeof(Hero).GetField("Count")!.IsStatic}";
    }

    public static string Properties()
    {
        var wizard = new Wizard();
        // Name is the only string property a Wizard has, so the loop changes nothing else.
        foreach (PropertyInfo p in typeof(Wizard).GetProperties()) if (p is { CanWrite: true, PropertyType: var t } && t == typeof(string)) p.SetValue(wizard, "merlin");
        // SetValue uses the private setter, while GetSetMethod() below looks for a public one and
        // returns null.
        typeof(Wizard).GetProperty("Mana")!.SetValue(wizard, 8);
        return $"{wizard.Name} {wizard.Mana} {string.Join(',', typeof(Wizard).GetProperties().Select(p => p.Name).Order())} {typeof(Wizard).GetProperty("Mana")!.GetSetMethod() == null}";
    }

    public static string Methods()
    {
        // The parameter types pick one of two overloads; the name alone would be ambiguous and
        // throw.
        MethodInfo attack = typeof(Hero).GetMethod("Attack", [typeof(int), typeof(string)])!;
        // Invoke dispatches virtually although the MethodInfo comes from Hero: the hero gives 18,
        // the wizard -5.
        object? plain = attack.Invoke(new Hero("x", 3), [5, "axe"]), overridden = attack.Invoke(new Wizard(), [5, "axe"]);
        string parameters = string.Join(',', attack.GetParameters().Select(p => $"{p.ParameterType.Name} {p.Name} {p.HasDefaultValue}"));
        // Make is an open generic method and has to be closed over int before Invoke. The null
        // target fits a static method, and the result is "Int324".
        object? made = typeof(Hero).GetMethod("Make")!.MakeGenericMethod(typeof(int)).Invoke(null, [4]);
        return $"{plain} {overridden} {parameters} {made} {attack.ReturnType.Name} {attack.IsVirtual} {typeof(Hero).GetMethods(Own).Count(m => m.Name == "Attack")}";
    }

    public static string FailureInInvokedMethod()
    {
        // An exception thrown by the invoked method arrives wrapped, so the message "invoked" is
        // read from InnerException.
        try { typeof(Reflection).GetMethod("Fail", BindingFlags.NonPublic | BindingFlags.Static)!.Invoke(null, null); return "no"; }
        catch (TargetInvocationException e) { return e.InnerException!.Message; }
    }

    static void Fail() => throw new InvalidOperationException("invoked");

    public static string Constructors()
    {
        var hero = (Hero)Activator.CreateInstance(typeof(Hero), "bob", 6)!;
        var wizard = Activator.CreateInstance<Wizard>();
        object list = Activator.CreateInstance(typeof(List<>).MakeGenericType(typeof(Hero)))!;
        var made = (Hero)typeof(Hero).GetConstructor([typeof(string), typeof(int)])!.Invoke(["cid", 2]);
        // CreateInstance on an enum gives its zero value. Element has no member for zero, so it
        // prints "0".
        return $"{hero.Name}{hero.Level} {wizard.Mana} {((List<Hero>)list).Count} {made.Name} {Activator.CreateInstance(typeof(Element))} {typeof(Hero).GetConstructors().Length}";
    }

    public static string Attributes()
    {
        // The singular GetCustomAttribute throws when several attributes match. TagAttribute
        // allows multiples, so a second tag on Hero would break this line.
        var tag = typeof(Hero).GetCustomAttribute<TagAttribute>()!;
        var method = typeof(Hero).GetMethod("Attack", [typeof(int), typeof(string)])!.GetCustomAttribute<TagAttribute>()!;
        var field = (TagAttribute)typeof(Hero).GetField("Level")!.GetCustomAttributes(typeof(TagAttribute), true)[0];
        // Wizard carries no tag itself, but the attribute is inheritable by default, so IsDefined
        // finds Hero's. Spell has none and gives False.
        return $"{tag.Name} {tag.Numbers.Length} {tag.Kind!.Name} {tag.Day} {method.Numbers[0]} {field.Name} {typeof(Hero).GetCustomAttribute<DescriptionAttribute>()!.Description} {Attribute.IsDefined(typeof(Wizard), typeof(TagAttribute))} {typeof(Spell).IsDefined(typeof(TagAttribute))}";
    }

    public static string DelegateMethods()
    {
        // The delegate type selects the overload: Func<int> fits only the Attack without
        // parameters.
        Func<int> attack = new Hero().Attack;
        Action<string> make = Local;
        return $"{attack.Method.Name} {attack.Target!.GetType().Name} {make.Method.Name} {make.Target == null} {attack.Method.DeclaringType!.Name}";
    }

    static void Local(string s) { }

    public static string CreatedDelegates()
    {
        var hero = new Hero("x", 2);
        // Passing hero binds the instance, so the delegate needs no arguments, and the empty type
        // list picks the overload that returns 0.
        var attack = typeof(Hero).GetMethod("Attack", [])!.CreateDelegate<Func<int>>(hero);
        return $"{attack()} {attack.Target == hero}";
    }

    public static string Json()
    {
        // The nested initialiser adds to the dictionary that Spell has already created; it does
        // not assign a new one.
        var spell = new Spell("bolt", 3, Element.Water) { Effects = { ["damage"] = 4.5 } };
        // Enums are written as numbers by default, so Water goes out as 5 and is read back from
        // it.
        string text = JsonSerializer.Serialize(spell);
        Spell back = JsonSerializer.Deserialize<Spell>(text)!;
        // IncludeFields adds the public field Level, which is skipped by default. Secret stays out
        // because of JsonIgnore.
        string hero = JsonSerializer.Serialize(new Hero("ann", 2) { Scores = [1, 2] }, new JsonSerializerOptions { IncludeFields = true });
        Hero read = JsonSerializer.Deserialize<Hero>("""{"Name":"eve","Scores":[7,8]}""")!;
        return $"{text} {back.Effects["damage"]} {back.Element} {hero} {read.Name}{read.Scores[1]}";
    }

    /// <summary>
    /// The flags include non-public members, so the record's generated EqualityContract is listed
    /// beside Cost, Effects, Element and Name.
    /// </summary>
    public static string Members() => string.Join(',', typeof(Spell).GetMembers(Own).Where(m => m.MemberType == MemberTypes.Property).Select(m => m.Name).Order()) + " " + typeof(Hero).GetMember("Attack").Length;

    public static string TypesOfTheAssembly()
    {
        Assembly own = typeof(Hero).Assembly;
        // The lookups need the name with its namespace. The count covers the whole assembly, so
        // another class derived from Hero would raise it.
        return $"{own.GetType("Programs.Wizard")!.Name} {own.GetTypes().Count(t => t.IsSubclassOf(typeof(Hero)))} {Type.GetType("Programs.Hero")?.Name} {own == typeof(Wizard).Assembly} {Assembly.GetExecutingAssembly() == own}";
    }

    public static string Resources()
    {
        using Stream stream = typeof(Reflection).Assembly.GetManifestResourceStream("hero.txt")!;
        // The resource must be embedded under exactly the name "hero.txt"; an unknown name yields
        // a null stream, which StreamReader rejects.
        using var reader = new StreamReader(stream);
        return $"{reader.ReadLine()} {typeof(Reflection).Assembly.GetManifestResourceNames().Contains("hero.txt")} {typeof(Reflection).Assembly.GetManifestResourceStream("missing") == null}";
    }
}
