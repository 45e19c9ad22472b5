/** The colours in which a status is shown. Screens hand them to the kit's badge. */
export type StatusTone = 'neutral' | 'primary' | 'success' | 'warning' | 'danger' | 'info';
