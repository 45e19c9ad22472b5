export type AlertSeverity = 'danger' | 'warning' | 'info';

/** A problem in the store that a user should solve now. */
export interface IntelligenceAlert {
  id: string;
  severity: AlertSeverity;
  title: string;
  /** Advice on how to solve the problem. */
  body: string;
  /** Number of products, orders or other records with this problem. */
  count: number;
  /** Path of the app's page where the user can solve the problem. */
  link: string;
  items?: { id: string; title: string; link: string }[];
}
