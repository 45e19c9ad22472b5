/** Waits until the browser has painted the latest changes, or 200 ms at most: browsers don't paint hidden pages. */
export function painted(): Promise<void> {
  return new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, 200);
  });
}
