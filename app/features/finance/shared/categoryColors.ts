/** Colours for finance categories. New categories get the first one. */
export const categoryColors = [
  '#0A875D',
  '#1FC98E',
  '#2563EB',
  '#0891B2',
  '#7C3AED',
  '#DB2777',
  '#EA580C',
  '#A86200',
  '#CF2E36',
  '#475569',
] as const;
