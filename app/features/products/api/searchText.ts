/** What the server takes as a search: longer texts it would refuse. */
export const searchText = (typed: string | undefined) => typed?.trim().slice(0, 100);
