/** Returns the SVG path of a bar from the zero line to `endY`, with rounded corners at that end. */
export function columnPath(x: number, width: number, zeroY: number, endY: number): string {
  const radius = Math.min(4, Math.abs(endY - zeroY), width / 2);
  const shoulder = endY + Math.sign(zeroY - endY) * radius;
  const right = x + width;
  return `M${x},${zeroY}V${shoulder}Q${x},${endY} ${x + radius},${endY}H${right - radius}Q${right},${endY} ${right},${shoulder}V${zeroY}Z`;
}

/**
 * Returns which columns get a label, so that labels stay at least 14 pixels apart. 1: every column, 2: every second
 * column.
 */
export function labelStep(columns: number, columnWidth: number, longestLabel: number): number {
  if (columnWidth <= 0) return Math.max(1, columns);
  return Math.max(1, Math.ceil((longestLabel * 6.5 + 14) / columnWidth));
}
