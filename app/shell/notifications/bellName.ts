/**
 * Returns the label of the notifications button with the exact count: "Notificações, 120 não lidas". The badge shows at
 * most "99+".
 */
export function bellName(unread: number): string {
  return unread > 0 ? `Notificações, ${unread} não lidas` : 'Notificações';
}
