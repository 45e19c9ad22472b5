import { useId } from 'react';
import { cx } from '../lib/cx.ts';
import { smoothPath, sparklinePoints } from './sparklineShape.ts';
import { useWidth } from './useWidth.ts';

const toneClasses = {
  primary: 'k:text-chart-1',
  success: 'k:text-success',
  warning: 'k:text-warning',
  danger: 'k:text-danger',
  info: 'k:text-info',
  accent: 'k:text-accent',
  neutral: 'k:text-chart-6',
};

export type SparklineTone = keyof typeof toneClasses;

interface SparklineProps {
  data: readonly number[];
  height?: number | undefined;
  /** Width in pixels. Undefined: the width of the container. */
  width?: number | undefined;
  tone?: SparklineTone | undefined;
  /** CSS colour to use instead of the usual colour for the tone. */
  color?: string | undefined;
  fill?: boolean | undefined;
  strokeWidth?: number | undefined;
  /** Shows a dot at the last value. */
  showDot?: boolean | undefined;
  animate?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

/** Shows the recent development of a figure as a smooth line without axes. */
export function Sparkline({
  data,
  height = 36,
  width,
  tone = 'primary',
  color,
  fill = true,
  strokeWidth = 2,
  showDot = true,
  animate = true,
  className,
  'aria-label': name,
}: SparklineProps) {
  const gradientId = `spark${useId().replace(/[^\w-]/g, '')}`;
  const [measure, ownWidth] = useWidth();
  const drawnWidth = width ?? ownWidth;
  const points =
    drawnWidth > 0
      ? sparklinePoints(data, {
          width: drawnWidth,
          height,
          inset: strokeWidth + (showDot ? 3 : 1),
        })
      : [];
  const [first, last] = [points[0], points.at(-1)];
  const line = smoothPath(points);

  return (
    <span
      ref={measure}
      // The line starts a few pixels inside the box, to leave room for its stroke. The negative margin aligns it with
      // the texts around.
      className={cx('k:relative k:-ml-1 k:block', toneClasses[tone], className)}
      style={{ width, height, color }}
    >
      {first && last && (
        // Positioned absolutely: inside the layout, its fixed width would keep the container from shrinking.
        <svg
          width={drawnWidth}
          height={height}
          fill="none"
          role="img"
          aria-label={name}
          aria-hidden={name === undefined}
          className="absolute inset-0"
        >
          {fill && (
            <>
              <linearGradient id={gradientId} x1="0" y1="0" x2="0" y2="1">
                <stop stopColor="currentColor" stopOpacity="0.26" />
                <stop offset="1" stopColor="currentColor" stopOpacity="0" />
              </linearGradient>
              <path
                d={`${line}L${last.x},${height}L${first.x},${height}Z`}
                fill={`url(#${gradientId})`}
                className={cx(
                  'transition-opacity delay-250 duration-600',
                  animate && 'motion-safe:starting:opacity-0',
                )}
              />
            </>
          )}
          <path
            d={line}
            pathLength={1}
            stroke="currentColor"
            strokeWidth={strokeWidth}
            strokeLinecap="round"
            strokeLinejoin="round"
            strokeDasharray={1}
            className={cx(
              'transition-[stroke-dashoffset] duration-800 ease-snappy',
              animate && 'motion-safe:starting:[stroke-dashoffset:1]',
            )}
          />
          {showDot && (
            <circle
              cx={last.x}
              cy={last.y}
              r={strokeWidth + 1}
              fill="currentColor"
              strokeWidth={4}
              paintOrder="stroke"
              className={cx(
                'origin-center stroke-surface transition-[scale] delay-700 duration-440 ease-spring-bouncy [transform-box:fill-box]',
                animate && 'motion-safe:starting:scale-0',
              )}
            />
          )}
        </svg>
      )}
    </span>
  );
}
