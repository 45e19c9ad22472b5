/** The ids stay in the order in which they were chosen. */
export const toggleId = (ids: readonly string[], id: string, isChosen: boolean): string[] =>
  isChosen ? [...new Set([...ids, id])] : ids.filter((each) => each !== id);
