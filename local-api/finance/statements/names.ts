import { normalizeSearch } from '@torvi/contracts';

interface Described {
  description: string;
}

/** Tells whether two descriptions share a word of at least four letters. */
export function sharesName(a: Described, b: Described): boolean {
  const words = longWordsOf(b);
  return longWordsOf(a).some((word) => words.includes(word));
}

interface OfCustomer extends Described {
  /** Name of the customer. Null: unknown, but the description may contain the name. */
  customer: string | null;
}

/**
 * Tells whether a bank line names the customer of a receivable or payment: by her first name, or by two words of her
 * name. A surname alone isn't enough, since many customers may share it.
 */
export function namesCustomer(line: Described, { customer, description }: OfCustomer): boolean {
  const lineWords = wordsIn(line.description);
  const names = wordsIn(customer ?? description).filter((word) => !commonWords.has(word));
  const shared = names.filter((word) => lineWords.includes(word));
  const hasFirstName = customer !== null && shared.length > 0 && shared[0] === names[0];
  return hasFirstName || shared.length > 1;
}

/** Words that don't identify a customer, because banks and stores use them in descriptions of all kinds. */
const commonWords = new Set(
  `boleto cartao cliente conta credito da das de debito deposito do dos e loja pagamento parcela
  pedido pix recebido recebimento transferencia valor venda vendas`.split(/\s+/),
);

const wordsIn = (text: string) =>
  normalizeSearch(text)
    .split(/[^a-z]+/)
    .filter(Boolean);

/** Cache for the words of a description, because each description is compared with hundreds of others. */
const knownWords = new WeakMap<Described, string[]>();

function longWordsOf(record: Described): string[] {
  const known = knownWords.get(record);
  if (known) return known;
  const words = wordsIn(record.description).filter((word) => word.length > 3);
  knownWords.set(record, words);
  return words;
}
