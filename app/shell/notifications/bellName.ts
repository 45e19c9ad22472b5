/** "Notificações, 120 não lidas": the badge shows no more than "99+". */
export function bellName(unread: number): string {
  return unread > 0 ? `Notificações, ${unread} não lidas` : 'Notificações';
}
