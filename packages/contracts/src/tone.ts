/** Colour names for a status, as the `Badge` component takes them. */
export type StatusTone = 'neutral' | 'primary' | 'success' | 'warning' | 'danger' | 'info';
