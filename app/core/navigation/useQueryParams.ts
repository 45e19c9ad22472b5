import { useSearchParams } from 'react-router';

/** What the address holds behind its "?", and how to change some of it. Null takes a name out. */
export function useQueryParams() {
  const [params, setParams] = useSearchParams();

  /**
   * Everything that changes together goes into one call: calls in a row would undo each other. With
   * `replace: false` the back button undoes it.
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
