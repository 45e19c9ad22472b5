/**
 * Time at which all tests begin. Must be moved forward before 21 April 2033: session cookies of browser tests expire 400
 * days after this time, and the browser's own clock isn't moved.
 */
const defaultTime = '2032-03-17T10:30:00-03:00';

/** Returns the real time in milliseconds, also after the clock was moved. */
export const realNow = Date.now;

/** Moves the clock of this process to the time at which tests begin. Returns by how many milliseconds it was moved. */
export function startTestClock(): number {
  const time = process.env['TEST_TIME'] || defaultTime;
  const aheadMs = Date.parse(time) - Date.now();
  if (Number.isNaN(aheadMs)) {
    throw new Error(`TEST_TIME must be a time such as ${defaultTime}, but is "${time}".`);
  }
  moveClock(aheadMs);
  return aheadMs;
}

/**
 * Moves the clock of this process or page, which then goes on. Pages get only the source code of this function, so it
 * must not use anything else from this file.
 */
export function moveClock(aheadMs: number) {
  const RealDate = Date;
  const now = () => RealDate.now() + aheadMs;
  globalThis.Date = new Proxy(RealDate, {
    construct: (_, values, newTarget) =>
      Reflect.construct(RealDate, values.length > 0 ? values : [now()], newTarget),
    apply: () => new RealDate(now()).toString(),
    get: (_, name) => (name === 'now' ? now : Reflect.get(RealDate, name)),
  });
  Object.defineProperty(performance, 'timeOrigin', {
    configurable: true,
    value: performance.timeOrigin + aheadMs,
  });
}
