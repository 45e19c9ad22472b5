import { isPageHidden } from './pageVisibility.ts';

/** Returns how far the device's clock is ahead of `performance.now()`, which may stop while the device sleeps. */
const clockLead = () => Date.now() - performance.now();

let leadWhenHidden = clockLead();
let sleptMs = 0;

const sleptWhileHidden = () => Math.max(0, clockLead() - leadWhenHidden);

// Phones sleep only while the page is hidden. If the lead changes on a visible page, somebody has set the clock.
document.addEventListener('visibilitychange', () => {
  if (isPageHidden()) leadWhenHidden = clockLead();
  else sleptMs += sleptWhileHidden();
});

/**
 * Returns a time in milliseconds for measuring durations. Unlike `Date.now()`, it doesn't jump when the device's clock
 * is set. Unlike `performance.now()`, it includes the time during which a phone sleeps.
 */
export const steadyNow = (): number =>
  performance.now() + sleptMs + (isPageHidden() ? sleptWhileHidden() : 0);
