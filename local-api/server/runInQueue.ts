const lines = new Map<string, Promise<unknown>>();

/** Runs `act` when all earlier calls with the same `name` have ended. */
export function runInQueue<Result>(name: string, act: () => Promise<Result>): Promise<Result> {
  const result = (lines.get(name) ?? Promise.resolve()).then(act);
  const end = result.then(leave, leave);
  lines.set(name, end);
  return result;

  function leave() {
    if (lines.get(name) === end) lines.delete(name);
  }
}
