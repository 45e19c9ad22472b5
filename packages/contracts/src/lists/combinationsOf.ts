/** Returns all combinations of one item from each list. Items of the last list change fastest. */
export function combinationsOf<Item>(lists: readonly (readonly Item[])[]): Item[][] {
  if (lists.length === 0) return [];
  return lists.reduce<Item[][]>(
    (combinations, list) =>
      combinations.flatMap((combination) => list.map((item) => [...combination, item])),
    [[]],
  );
}
