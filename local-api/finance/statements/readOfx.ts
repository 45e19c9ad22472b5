import { type DayKey, isDayKey, normalizeSearch, parseMoneyCents } from '@torvi/contracts';
import { refuse } from '../../server/refusal.ts';
import { cameBack, type Direction, directionOfDescription } from './directions.ts';
import { isBalance } from './isBalance.ts';
import { isToCome } from './isToCome.ts';
import { maxBankTextLength, type StatementFile } from './StatementFile.ts';

type Fields = Record<string, string>;

const groups = ['STMTTRN', 'LEDGERBAL', 'AVAILBAL'];

/**
 * Reads an OFX file, either in the older format, where values have no closing tag, or in the newer one, which is XML.
 * Fields outside of the elements in `groups` describe the whole statement.
 */
export function readOfx(text: string): StatementFile {
  // Without its closing tag, the file is incomplete, and even its last amount may be cut off.
  if (!/<\/OFX>\s*$/i.test(text)) {
    throw refuse.unprocessable('O arquivo está incompleto. Exporte o extrato de novo.');
  }
  const about: Fields = {};
  const balance: Fields = {};
  const movements: Fields[] = [];
  const accounts = new Set<string>();
  let fields = about;
  for (const [, closing, tag = '', content = ''] of withoutSections(text).matchAll(
    /<(\/?)([\w.]+)[^>]*>([^<]*)/g,
  )) {
    const name = tag.toUpperCase();
    const value = plainText(content);
    if (groups.includes(name)) {
      fields = closing ? about : {};
      if (!closing && name === 'STMTTRN') movements.push(fields);
      if (!closing && name === 'LEDGERBAL') fields = balance;
    } else if (!closing && value !== '') {
      fields[name] ??= value;
      if (name === 'ACCTID' && fields === about) accounts.add(value);
    }
  }

  if (accounts.size > 1) {
    throw refuse.unprocessable('O arquivo traz mais de uma conta. Exporte uma conta por vez.');
  }
  const currency = about['CURDEF'] ?? 'BRL';
  if (currency.toUpperCase() !== 'BRL') {
    throw refuse.unprocessable(`O extrato está em ${currency}. Só lemos extratos em reais.`);
  }
  const isSigned = movements.some((movement) => (centsOf(movement['TRNAMT']) ?? 0) < 0);
  const lines = movements.flatMap((movement) => {
    const day = dayOf(movement['DTPOSTED']);
    const amountCents = centsOf(movement['TRNAMT']);
    if (!day || amountCents === null) return [];
    const { NAME: name = '', MEMO: memo = '', FITID: bankId = null } = movement;
    // Many banks write the same text into `NAME` and `MEMO`, or a shortened text into one of the two.
    const description = memo.startsWith(name)
      ? memo
      : name.includes(memo)
        ? name
        : `${name} ${memo}`;
    const direction = directionOf(movement['TRNTYPE'], isSigned, description);
    return [{ day, amountCents, direction, description, bankId }];
  });
  return {
    lines: lines.filter(({ day, description }) => !isToCome(day) && !isBalance(description)),
    unread: movements.length - lines.length,
    periodStart: dayOf(about['DTSTART']),
    periodEnd: dayOf(about['DTEND']),
    balanceCents: centsOf(balance['BALAMT']),
    balanceDate: dayOf(balance['DTASOF']),
  };
}

/** Replaces CDATA sections with their text. A "<" in this text doesn't begin a tag, so it is escaped. */
function withoutSections(text: string): string {
  const [before = '', ...sections] = text.split('<![CDATA[');
  const plain = sections.map((section) => {
    const [content = '', ...after] = section.split(']]>');
    return content.replaceAll('<', '&lt;') + after.join('');
  });
  return before + plain.join('');
}

const entities = new Map(Object.entries({ amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }));

function plainText(content: string): string {
  return content
    .replace(/&(?:#(\d{1,6})|(\w+));/g, (whole, code: string | undefined, name: string) =>
      code ? String.fromCodePoint(Number(code)) : (entities.get(name) ?? whole),
    )
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, maxBankTextLength);
}

/** Reads the day from a time such as "20260331120000[-3:BRT]". It is already the day in the bank's time zone. */
function dayOf(moment = ''): DayKey | null {
  const day = moment.replace(/^(\d{4})-?(\d\d)-?(\d\d).*$/, '$1-$2-$3');
  return isDayKey(day) ? day : null;
}

/** Reads an amount such as "-129.90", "- 129.90" or "129.90-". */
function centsOf(amount = ''): number | null {
  const [, before = '', digits, after = ''] = /^([+-]?) ?([\d.,]+)(-?)$/.exec(amount) ?? [];
  return digits ? parseMoneyCents(before + after + digits) : null;
}

/**
 * Transaction types that usually mean an expense. They only count in files without negative amounts. In other files,
 * the sign of the amount tells expenses from income.
 */
const outTypes = ['CASH', 'CHECK', 'DIRECTDEBIT', 'FEE', 'PAYMENT', 'REPEATPMT', 'SRVCHG'];
const machineTypes = ['ATM', 'POS'];

function directionOf(type = '', isSigned: boolean, description: string): Direction | undefined {
  const name = type.toUpperCase();
  if (name === 'CREDIT') return 'in';
  if (name === 'DEBIT') return 'out';
  if (isSigned) return undefined;
  const isOut =
    outTypes.includes(name) || (machineTypes.includes(name) && !bringsMoney(description));
  return directionOfDescription(description) ?? (isOut ? 'out' : undefined);
}

/**
 * Tells whether a line of a card terminal is income: card sales and refunded purchases. "venda" only counts at the
 * start, since "Venda Nova" is a place that may follow the name of a store.
 */
function bringsMoney(description: string): boolean {
  const text = normalizeSearch(description);
  return /^venda\b|\bvendas\b/.test(text) || cameBack.test(text);
}
