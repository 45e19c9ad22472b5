import { useSearchParams } from 'react-router';

/** Takes several things out of the address at once: setters called in a row would undo each other. */
export function useClearSearchParams() {
  const [, setParams] = useSearchParams();
  return (...names: string[]) =>
    setParams(
      (current) => {
        const next = new URLSearchParams(current);
        for (const name of names) next.delete(name);
        return next;
      },
      { replace: true },
    );
}
