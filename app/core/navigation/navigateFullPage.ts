/** Opens a path of the app by loading the whole page again, for code outside the router. */
export function navigateFullPage(path: string) {
  location.assign(path);
}
