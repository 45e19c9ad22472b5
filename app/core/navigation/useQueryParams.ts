import { useSearchParams } from 'react-router';

/** Returns the URL's query parameters, and a function that changes some of them. Null removes a parameter. */
export function useQueryParams() {
  const [params, setParams] = useSearchParams();

  /**
   * Pass changes that belong together in one call, because several calls in a row would undo each other. With `replace:
   * false`, the back button undoes the change.
   */
  function change(changes: Record<string, string | null>, { replace = true } = {}) {
    setParams(
      (current) => {
        const next = new URLSearchParams(current);
        for (const [name, value] of Object.entries(changes)) {
          if (value === null) next.delete(name);
          else next.set(name, value);
        }
        return next;
      },
      { replace },
    );
  }

  return [params, change] as const;
}
