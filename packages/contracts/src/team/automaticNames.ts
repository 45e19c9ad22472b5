import { normalizeSearch } from '../format/text.ts';

/** Beginnings of the names that histories and the activity log show for acts without a member, in lower case. */
const automaticNames = [
  'cliente pelo catalogo',
  'confirmacao automatica',
  'pagamento online',
  'sistema',
  'suporte torvi',
  'torvi',
];

/** Tells whether a name is that of an automatic process, or would be taken for one. */
export function isAutomaticName(name: string): boolean {
  const read = normalizeSearch(name);
  return automaticNames.some((automatic) => read.startsWith(automatic));
}
