/** Every way to take one from each list. The first list changes slowest. */
export function combinationsOf<Item>(lists: readonly (readonly Item[])[]): Item[][] {
  if (lists.length === 0) return [];
  return lists.reduce<Item[][]>(
    (combinations, list) =>
      combinations.flatMap((combination) => list.map((item) => [...combination, item])),
    [[]],
  );
}
