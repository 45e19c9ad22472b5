import type {
  FinanceAccount,
  StatementImport,
  StatementLinePage,
  StatementUploadResult,
} from '@torvi/contracts';
import { addDays, todayInZone } from '@torvi/contracts';
import { beforeAll, expect, test } from 'vitest';
import { type Device, testShop } from '../../testing/testShop.ts';

const shop = testShop();
let call: Device;
let address: string;
const today = todayInZone();
const yesterday = addDays(today, -1);

/** A bank account of a store in which nothing has happened yet. */
beforeAll(async () => {
  call = await shop.signedIn();
  const { companies } = (await call<{ companies: { id: string }[] }>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });
  const { id } = (await call<FinanceAccount>('POST /finance/accounts', { name: 'Banco' })).body;
  address = `/finance/accounts/${id}`;
});

type Line = [day: string, amount: string, text: string];

function ofx(...lines: Line[]): string {
  const movements = lines.map(
    ([day, amount, text], index) => `<STMTTRN>
<DTPOSTED>${day.replaceAll('-', '')}120000[-3:BRT]
<TRNAMT>${amount}
<FITID>${index}
<MEMO>${text}
</STMTTRN>`,
  );
  return `OFXHEADER:100\n\n<OFX>\n<BANKTRANLIST>\n${movements.join('\n')}\n</BANKTRANLIST>\n</OFX>`;
}

async function upload(text: string, invertSigns = false) {
  const form = new FormData();
  form.set('invertSigns', String(invertSigns));
  form.set('file', new File([text], 'extrato.ofx'));
  return (await call<StatementUploadResult>(`POST ${address}/statements`, form)).body;
}

const lines = async (query = '') =>
  (await call<StatementLinePage>(`GET ${address}/statement-lines${query}`)).body;
const imports = async () => (await call<StatementImport[]>(`GET ${address}/statements`)).body;

test('only what an earlier file had not brought is new, and equal lines of one file all count', async () => {
  const first: Line = [yesterday, '-12.50', 'Tarifa'];
  expect(await upload(ofx(first, first))).toMatchObject({ imported: 2, duplicates: 0 });
  expect(await upload(ofx(first, first))).toMatchObject({ imported: 0, duplicates: 2 });
  expect(await imports()).toMatchObject([
    { fileName: 'extrato.ofx', linesCount: 2, pendingCount: 2, periodStart: yesterday },
  ]);

  // The next file numbers its lines anew.
  const later = ofx([today, '5.00', 'Rendimento'], first, first, first);
  expect(await upload(later)).toMatchObject({ imported: 2, duplicates: 2 });
  const { items, counts } = await lines();
  expect(items.map(({ postedAt, amountCents }) => [postedAt, amountCents])).toEqual([
    [today, 500],
    ...Array(3).fill([yesterday, -1250]),
  ]);
  expect(counts).toEqual({ pending: 4, matched: 0, created: 0, ignored: 0 });

  // What is deleted can come again.
  for (const { id } of await imports()) await call(`DELETE /finance/statements/${id}`);
  expect((await lines()).total).toBe(0);
  expect(await upload(later)).toMatchObject({ imported: 4 });
});
