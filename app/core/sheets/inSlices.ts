const sliceMs = 12;

/** Goes through a long list without keeping the page from answering its user. */
export async function inSlices<Item>(items: Iterable<Item>, use: (item: Item) => void) {
  let end = performance.now() + sliceMs;
  for (const item of items) {
    use(item);
    if (performance.now() < end) continue;
    await new Promise((resolve) => setTimeout(resolve));
    end = performance.now() + sliceMs;
  }
}
