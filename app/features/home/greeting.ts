import { capitalize } from '@torvi/contracts';

/** Returns "Bom dia", "Boa tarde" or "Boa noite", depending on the time in the store's time zone. */
export function greetingFor(timeZone: string, now: number): string {
  const text = new Intl.DateTimeFormat('en-GB', { hour: 'numeric', hour12: false, timeZone });
  const hour = Number(text.format(now)) % 24;
  if (hour >= 5 && hour < 12) return 'Bom dia';
  return hour >= 12 && hour < 18 ? 'Boa tarde' : 'Boa noite';
}

/** Formats the current date in the store's time zone: "Terça-feira, 4 de março". */
export function longToday(timeZone: string, now: number): string {
  const parts = { weekday: 'long', day: 'numeric', month: 'long', timeZone } as const;
  return capitalize(new Intl.DateTimeFormat('pt-BR', parts).format(now));
}
