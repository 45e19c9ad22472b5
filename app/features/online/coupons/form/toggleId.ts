/**
 * Returns a new array with the id added once or removed, and leaves `ids` unchanged.
 */
export const toggleId = (ids: readonly string[], id: string, isChosen: boolean): string[] =>
  isChosen ? [...new Set([...ids, id])] : ids.filter((each) => each !== id);
