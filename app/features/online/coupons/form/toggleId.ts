/** Adds or removes an id. New ids go to the end of the list. */
export const toggleId = (ids: readonly string[], id: string, isChosen: boolean): string[] =>
  isChosen ? [...new Set([...ids, id])] : ids.filter((each) => each !== id);
