const sliceMs = 12;

/** Calls `use` for each item of a long list, with pauses in which the page can respond to the user. */
export async function inSlices<Item>(items: Iterable<Item>, use: (item: Item) => void) {
  let end = performance.now() + sliceMs;
  for (const item of items) {
    use(item);
    if (performance.now() < end) continue;
    await new Promise((resolve) => setTimeout(resolve));
    end = performance.now() + sliceMs;
  }
}
