import { useLocation } from 'react-router';

/** Whether an earlier page of the app stands behind this one in the tab's history. */
export function hasHistoryBack(): boolean {
  // The router numbers its history entries.
  const entry: { idx?: number } | null = history.state;
  return (entry?.idx ?? 0) > 0;
}

/** The `back` of a page: the page before, or its parent when it was opened by its address. */
export function useBackTarget(fallback: string): true | string {
  useLocation(); // Asks again after every change of the address.
  return hasHistoryBack() || fallback;
}
