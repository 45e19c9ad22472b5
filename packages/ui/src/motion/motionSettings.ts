/**
 * Spring animations for `element.animate(frames, motionSprings.snappy)`. Style sheets use the same settings through
 * classes: `duration-base`, `ease-snappy`, `ease-spring-snappy`.
 */
export const motionSprings = {
  /** For sliding highlights. */
  get snappy() {
    return spring('snappy', 240);
  },
  /** For the thumbs of switches and for count badges. */
  get bouncy() {
    return spring('bouncy', 440);
  },
  /** For sheets and the cart bar. */
  get gentle() {
    return spring('gentle', 400);
  },
};

/** Durations in milliseconds. */
export const motionDurations = { base: 220, fast: 140 };

export const motionEasings = {
  standard: 'cubic-bezier(0.2, 0, 0, 1)',
  snappy: 'cubic-bezier(0.22, 1, 0.36, 1)',
};

const easings = new Map<string, string>();

/**
 * Reads the spring curves from the style sheet. Call before the first render: later, the browser would have to compute
 * the layout of the whole page for this.
 */
export function loadSpringEasings() {
  const theme = getComputedStyle(document.documentElement);
  for (const name of ['snappy', 'bouncy', 'gentle']) {
    easings.set(name, theme.getPropertyValue(`--ease-spring-${name}`).trim());
  }
}

const spring = (name: string, duration: number) => ({
  duration,
  easing: easings.get(name) || motionEasings.snappy,
});
