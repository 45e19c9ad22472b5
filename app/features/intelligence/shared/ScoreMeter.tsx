interface ScoreMeterProps {
  /** Score from 0 to 100. */
  value: number;
}

export function ScoreMeter({ value }: ScoreMeterProps) {
  const score = Math.min(100, Math.max(0, value));
  const rounded = Math.round(score);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a meter element can't be drawn alike everywhere.
    <div
      role="meter"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={rounded}
      aria-label={`Score ${rounded} de 100`}
      className="h-1.5 overflow-clip rounded-full bg-surface-3"
    >
      <div
        className="h-full rounded-full bg-primary transition-[width] duration-500"
        style={{ width: `${score > 0 ? Math.max(2, score) : 0}%` }}
      />
    </div>
  );
}
