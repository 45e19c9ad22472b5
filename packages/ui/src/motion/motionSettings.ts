/**
 * The theme's motion settings for `element.animate(frames, motionSprings.snappy)`. Style sheets take
 * the same ones by class: `duration-base`, `ease-snappy`, `ease-spring-snappy`.
 */
export const motionSprings = {
  /** Sliding highlights. */
  get snappy() {
    return spring('snappy', 240);
  },
  /** Switch thumbs and count badges. */
  get bouncy() {
    return spring('bouncy', 440);
  },
  /** Sheets and the cart bar. */
  get gentle() {
    return spring('gentle', 400);
  },
};

/** In milliseconds. */
export const motionDurations = { base: 220, fast: 140 };

export const motionEasings = {
  standard: 'cubic-bezier(0.2, 0, 0, 1)',
  snappy: 'cubic-bezier(0.22, 1, 0.36, 1)',
};

const easings = new Map<string, string>();

/** Read while the page is empty: later the browser would first lay all of it out. */
export function readMotionSettings() {
  const theme = getComputedStyle(document.documentElement);
  for (const name of ['snappy', 'bouncy', 'gentle']) {
    easings.set(name, theme.getPropertyValue(`--ease-spring-${name}`).trim());
  }
}

const spring = (name: string, duration: number) => ({
  duration,
  easing: easings.get(name) || motionEasings.snappy,
});
