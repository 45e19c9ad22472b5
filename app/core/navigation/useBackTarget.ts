import { useLocation } from 'react-router';

/** Tells whether the tab's history has an earlier page of the app. */
export function hasHistoryBack(): boolean {
  // The app's history numbers its entries, beginning with 0.
  const entry: { idx?: number } | null = history.state;
  return (entry?.idx ?? 0) > 0;
}

/**
 * Returns the `back` prop of a page: true for the previous page, or `fallback` if the page was opened directly by its
 * URL.
 */
export function useBackTarget(fallback: string): true | string {
  useLocation(); // Renders again whenever the URL changes.
  return hasHistoryBack() || fallback;
}
