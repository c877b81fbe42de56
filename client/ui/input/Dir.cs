/*
 * Directions by which StickController picks a neighbour; Count, being last, equals four.
 */
namespace VTPublic.UI;

public enum Dir { Up, Down, Left, Right, Count }
