export type AlertSeverity = 'danger' | 'warning' | 'info';

/** Something in the shop that needs a hand now. */
export interface IntelligenceAlert {
  id: string;
  severity: AlertSeverity;
  title: string;
  /** What to do about it. */
  body: string;
  /** How many things it is about. */
  count: number;
  /** The address in the app where it is solved. */
  link: string;
  items?: { id: string; title: string; link: string }[];
}
