/*
 * Reads common fields of a flight shape from a JSON object, and offers the typed readers with
 * which the subclasses read their own. ParserFromJsonData creates the subclass that its type
 * argument names. Numbers, flags and nested objects go through Find, which tells an absent key
 * from a value of the wrong kind: the first mostly becomes a default, the second throws. Strings
 * are read more leniently.
 */
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Utility;

/// <summary>Where the computer's player strikes a flight.</summary>
[Stored]
public struct AiHitPosData
{
    public SimpleVector3 lowPos, midPos, highPos;
}

/// <summary>What all shapes of the shuttle's flight have. The game logic computes the flight from it.</summary>
[Stored]
public class CurveShapeBase
{
    public int shapeId;
    public string? name;
    public int tipsPointFromLast;
    public bool isShowTrail;
    public string trailPrefabPath = "";
    public bool isHitEffect;
    public string hitEffectPrefabPath = "", trailGlowPrefabPath = "", dropAnimationPath = "";
    public int dropAnimationAngle;
    /// <summary>
    /// The 1 lasts only in a shape made without the parser, which assigns this field in every case.
    /// </summary>
    public float dropAnimationSpeed = 1;
    public int dropId;
    public AiHitPosData aiHitData;

    /// <summary>What is absent becomes 0 or empty, the speed of the landing too.</summary>
    /// <exception cref="JsonException">A number or flag is of another kind; 9 is no real, 9.0 is.</exception>
    public static T ParserFromJsonData<T>(JToken json) where T : CurveShapeBase, new() => new()
    {
        shapeId = GetIntFromJson(json, "shapeId"),
        name = GetStringFromJson(json, "name"),
        tipsPointFromLast = GetIntFromJson(json, "tipsPointFromLast"),
        trailPrefabPath = GetStringFromJson(json, "trailPrefabPath"),
        hitEffectPrefabPath = GetStringFromJson(json, "hitEffectPrefabPath"),
        trailGlowPrefabPath = GetStringFromJson(json, "trailGlowPrefabPath"),
        dropAnimationPath = GetStringFromJson(json, "dropAnimationPath"),
        dropId = GetIntFromJson(json, "dropId"),
        dropAnimationAngle = GetIntFromJson(json, "dropAnimationAngle"),
        dropAnimationSpeed = GetFloatFromJson(json, "dropAnimationSpeed"),
        aiHitData = GetAiHitPosDataFromJson(json),
    };

    public static int GetIntFromJson(JToken json, string key)
    {
        JToken? value = Find(json, key, JTokenType.Integer);
        // An integer in JSON can exceed an int: 3000000000 passes Find and overflows in the cast.
        // It is rethrown, so that callers have one kind of exception to catch.
        try
        {
            return (int?)value ?? 0;
        }
        catch (OverflowException error)
        {
            throw new JsonException($"\"{key}\" is {value}, which no int32 holds", error);
        }
    }

    public static float GetFloatFromJson(JToken json, string key) => (float?)Find(json, key, JTokenType.Float) ?? 0;

    public static bool GetBoolFromJson(JToken json, string key) => (bool?)Find(json, key, JTokenType.Boolean) ?? false;

    /// <summary>
    /// Does not use Find, so nothing throws: a number, a null or a missing key gives an empty
    /// string, and so does a json that is no object.
    /// </summary>
    public static string GetStringFromJson(JToken json, string key) => (json as JObject)?[key] is JValue { Value: string text } ? text : "";

    /// <summary>
    /// Without "aiHitData" all three places are zero, but if it is there, it must have all three.
    /// </summary>
    public static AiHitPosData GetAiHitPosDataFromJson(JToken json) => Find(json, "aiHitData", JTokenType.Object) is { } places
        ? new AiHitPosData { lowPos = Place(places, "lowPos"), midPos = Place(places, "midPos"), highPos = Place(places, "highPos") }
        : default;

    static SimpleVector3 Place(JToken places, string key)
    {
        // A missing place throws, a missing coordinate becomes 0: {"lowPos":{"y":1.5}} gives (0,
        // 1.5, 0) for lowPos and then fails at midPos.
        JToken place = Find(places, key, JTokenType.Object) ?? throw new JsonException($"\"aiHitData\" lacks \"{key}\"");
        return new SimpleVector3 { x = GetFloatFromJson(place, "x"), y = GetFloatFromJson(place, "y"), z = GetFloatFromJson(place, "z") };
    }

    /// <summary>
    /// Null means only that the key is absent. An explicit JSON null is a token of kind Null, and
    /// throws like any other wrong kind.
    /// </summary>
    static JToken? Find(JToken json, string key, JTokenType kind)
    {
        if (json is not JObject fields) throw new JsonException($"\"{key}\" is sought in a value of kind {json.Type}");

        JToken? value = fields[key];
        return value == null || value.Type == kind ? value : throw new JsonException($"\"{key}\" is of kind {value.Type}, not {kind}");
    }
}
