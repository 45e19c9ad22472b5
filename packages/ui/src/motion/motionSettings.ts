/**
 * The theme's motion settings for `element.animate(frames, motionSprings.snappy)`. Style sheets take
 * the same ones by class: `duration-base`, `ease-snappy`, `ease-spring-snappy`.
 */
export const motionSprings = {
  /** Sliding highlights. */
  get snappy() {
    return spring('--ease-spring-snappy', 240);
  },
  /** Switch thumbs and count badges. */
  get bouncy() {
    return spring('--ease-spring-bouncy', 440);
  },
  /** Sheets and the cart bar. */
  get gentle() {
    return spring('--ease-spring-gentle', 400);
  },
};

/** In milliseconds. */
export const motionDurations = { base: 220, fast: 140 };

export const motionEasings = {
  standard: 'cubic-bezier(0.2, 0, 0, 1)',
  snappy: 'cubic-bezier(0.22, 1, 0.36, 1)',
};

const easings = new Map<string, string>();

function spring(name: string, duration: number) {
  const easing = easings.get(name) ?? readEasing(name);
  easings.set(name, easing);
  return { duration, easing };
}

const readEasing = (name: string) =>
  getComputedStyle(document.documentElement).getPropertyValue(name).trim() || motionEasings.snappy;
