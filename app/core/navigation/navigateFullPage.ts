/** Opens an address of the app from outside the router's reach; the whole app starts anew there. */
export function navigateFullPage(path: string) {
  location.assign(path);
}
