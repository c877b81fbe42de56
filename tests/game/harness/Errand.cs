/*
 * Carries a lambda from the test's process to the game's as its declaring type, metadata token and
 * captured values. Of builds the errand, Pack copies the closure's fields into JSON, and Run, on
 * the other side, rebuilds the closure through Unpack and invokes the method. The closure there is
 * a copy, so what the lambda assigns to a captured variable does not come back; only its return
 * value does.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace GameTests;

/// <summary>A lambda on its way into a player's game. Both sides are this program, so its code is there; the plain values that it has captured travel.</summary>
sealed record Errand(string Owner, int Method, JsonObject? Captured)
{
    const BindingFlags Members = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    /// <summary>
    /// Answers use it too. Value tuples keep their items in fields, so without IncludeFields they
    /// would arrive empty.
    /// </summary>
    internal static readonly JsonSerializerOptions Form = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    internal static Errand Of(Delegate call) =>
        new(call.Method.DeclaringType!.AssemblyQualifiedName!, call.Method.MetadataToken, call.Target == null ? null : Pack(call.Target, call.Method.DeclaringType));

    static JsonObject Pack(object closure, Type type)
    {
        var values = new JsonObject();
        foreach (FieldInfo field in type.GetFields(Members))
        {
            // A null is left out, and Unpack leaves that field at its default.
            if (field.GetValue(closure) is not { } value) continue;

            if (IsClosure(field.FieldType)) values[field.Name] = Pack(value, field.FieldType);
            else if (IsPlain(field.FieldType)) values[field.Name] = JsonSerializer.SerializeToNode(value, field.FieldType, Form);
        }
        return values;
    }

    static bool IsClosure(Type type) => type.Name.StartsWith("<>c", StringComparison.Ordinal) || type.IsSubclassOf(typeof(GameTest));

    /// <summary>
    /// Looks into arrays and type arguments: int?[] passes by way of int? and then int. A captured
    /// field that fails is dropped without an error.
    /// </summary>
    static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(TimeSpan) || type == typeof(DateTimeOffset)
        || (type.IsValueType && type.Namespace == nameof(Engine))
        || (type.IsArray && IsPlain(type.GetElementType()!))
        || (type.IsGenericType && (type.IsValueType || type.Namespace == typeof(List<>).Namespace) && type.GenericTypeArguments.All(IsPlain));

    internal object? Run()
    {
        Type type = Type.GetType(Owner, throwOnError: true)!;
        // A token identifies a method only within one build of the assembly, so both processes
        // must run the same one.
        MethodInfo method = type.GetMethods(Members | BindingFlags.Static | BindingFlags.DeclaredOnly).Single(each => each.MetadataToken == Method);
        return method.Invoke(Captured == null ? null : Unpack(Captured, type), BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    static object Unpack(JsonObject values, Type type)
    {
        // Runs no constructor, so a rebuilt GameTest does not subscribe its failure handler inside
        // the game.
        object closure = RuntimeHelpers.GetUninitializedObject(type);
        foreach ((string name, JsonNode? value) in values)
        {
            FieldInfo field = type.GetField(name, Members)!;
            field.SetValue(closure, IsClosure(field.FieldType) ? Unpack(value!.AsObject(), field.FieldType) : value.Deserialize(field.FieldType, Form));
        }
        return closure;
    }
}

/// <param name="Failure">What the lambda has thrown.</param>
/// <param name="Errors">The error lines of the game's log since the last answer.</param>
sealed record Outcome(JsonNode? Value, string? Failure, string[] Errors, bool Running);
