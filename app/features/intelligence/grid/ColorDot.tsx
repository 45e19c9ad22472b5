import { gridColorSwatch } from './gridColorSwatch.ts';

const manyColors = 'conic-gradient(#ec8fb3, #b7a2dd, #3a6fd8, #8fd8bd, #e6b93a, #ec8fb3)';

/** The colour that a value names; all of them for prints and whatever else is none. */
export function ColorDot({ value }: { value: string }) {
  return (
    <span
      aria-hidden="true"
      className="size-4 shrink-0 rounded-full inset-ring inset-ring-line-strong"
      style={{ background: gridColorSwatch(value) ?? manyColors }}
    />
  );
}
