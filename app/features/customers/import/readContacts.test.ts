import { expect, test } from 'vitest';
import { readContactsFile, withoutRepeats } from './readContacts.ts';

const latin = (text: string) => Uint8Array.from(text, (char) => char.charCodeAt(0));
const readFile = (content: string | Uint8Array<ArrayBuffer>, name = 'contatos.csv') =>
  readContactsFile(new File([content], name));
const read = async (...file: Parameters<typeof readFile>) => (await readFile(...file)).contacts;

const card = (...lines: string[]) => ['BEGIN:VCARD', ...lines, 'END:VCARD', ''].join('\r\n');

test.each([
  {
    what: 'the mobile among several phones',
    lines: ['VERSION:3.0', 'FN:Ana', 'TEL;TYPE=HOME:1133334444', 'item1.TEL;type=cell:11987654321'],
    contact: { name: 'Ana', phone: '11987654321', email: null },
  },
  {
    what: 'quoted-printable names over two lines',
    lines: [
      'FN;CHARSET=UTF-8;ENCODING=QUOTED-PRINTABLE:Jos=C3=A9 da =',
      'Concei=C3=A7=C3=A3o',
      'EMAIL:JOSE@X.COM',
    ],
    contact: { name: 'José da Conceição', phone: null, email: 'jose@x.com' },
  },
  {
    what: 'a name in its parts, and a phone as an address',
    lines: ['FN:', 'N:Lima;Rosa;;;', 'TEL;VALUE=uri:tel:+55-11-98765-4321'],
    contact: { name: 'Rosa Lima', phone: '11987654321', email: null },
  },
  {
    what: 'a company, and its phone before its fax',
    lines: ['FN:', 'ORG:Padaria do Zé;', 'TEL;TYPE=FAX:1133335555', 'TEL:1133334444'],
    contact: { name: 'Padaria do Zé', phone: '1133334444', email: null },
  },
  {
    what: 'a phone without a name',
    lines: ['TEL:11987654321'],
    contact: { name: '11987654321', phone: '11987654321', email: null },
  },
])('a vCard gives $what', async ({ lines, contact }) => {
  expect(await read(card(...lines), 'agenda.txt')).toEqual([contact]);
});

test('a table is read by its titles', async () => {
  const google =
    'First Name,Last Name,Phonetic First Name,E-mail 1 - Label,E-mail 1 - Value,Phone 1 - Label,Phone 1 - Value\n' +
    'Ana,Souza,,* Home,* Ana <ana@x.com>,Mobile,(11) 98765-4321 ::: 1133334444\n';
  expect(await read(google)).toEqual([
    { name: 'Ana Souza', phone: '11987654321', email: 'ana@x.com' },
  ]);
  const excel = latin('Nome;Telefone\nJos\xe9;"11 33334444";\n');
  expect(await read(excel)).toEqual([{ name: 'José', phone: '1133334444', email: null }]);
  expect(await read('Bia,1133334444,bia@x.com')).toHaveLength(1);
});

test.each([
  ['Primeiro nome;Nome do meio;Sobrenome', 'Ana;Maria;Souza', 'Ana Maria Souza'],
  ['Nome;Segundo nome;Sobrenome', 'Ana;Maria;Souza', 'Ana Maria Souza'],
  ['Name;Given Name;Family Name', 'Ana M. Souza;Ana;Souza', 'Ana M. Souza'],
  ['Nome do vendedor;Nome', 'Caio;Ana', 'Ana'],
  ['Nome da mãe;Nome do aluno', 'Rosa;Ana', 'Ana'],
  ['Nome do contato;Nome completo', 'Rosa;Ana', 'Ana'],
  ['Código;Razão Social', '12;Ana ME', 'Ana ME'],
])('under %s, "%s" is %s', async (titles, line, name) => {
  expect(await read(`${titles};Telefone\n${line};1133334444`)).toMatchObject([{ name }]);
});

test('a table begins with its titles, whatever stands above them', async () => {
  const list =
    'Clientes e telefones da loja, maio;;\n;;\nCódigo;Nome da cliente;Telefone\n2;Ana;1133334444';
  expect(await read(list)).toMatchObject([{ name: 'Ana' }]);
  expect(await read('Ana;1133334444\nCelular da Bia;1155556666')).toHaveLength(2);
});

test('columns that become nothing are named, unless they are empty or tell the kind of a number', async () => {
  const titles = 'Nome;Telefone;Tipo de telefone;Aniversário;Deve;Bairro';
  const { unread } = await readFile(`${titles}\nAna;1133334444;Casa;12/03;50,00;\nBia;;;;;`);
  expect(unread).toEqual(['Aniversário', 'Deve']);
});

test('of several phone columns a mobile counts, else the first that is filled', async () => {
  const table =
    'Nome;Telefone;Comercial (fone);Celular\nAna;1133334444;;11987654321\nBia;;1155556666;';
  expect(await read(table)).toMatchObject([{ phone: '11987654321' }, { phone: '1155556666' }]);
});

test('one cell too long for the server does not hold up the others', async () => {
  const email = `${'a'.repeat(250)}@x.com`;
  const text = `Nome;Telefone;E-mail\nAna;(11) 98888-7777 / (11) 97777-6666;${email}\nBia;${'9'.repeat(31)};`;
  expect(await read(text)).toEqual([
    { name: 'Ana', phone: '11988887777', email: null },
    { name: 'Bia', phone: null, email: null },
  ]);
});

test.each([
  ['011 98123-4567', '11981234567'],
  ['11988887771/1133334441', '11988887771'],
  ['11 98765-4388 ou 3333-4444', '11987654388'],
  ['(11) 98765-4321 (11) 3333-4444', '11987654321'],
  ['(11) 3765-4329 r. 12', '1137654329'],
  ['11/98765-4321', '11987654321'],
  ['11987654321.0', '11987654321'],
  ['0800 123 4567', '08001234567'],
  ['0', null],
  ['(00) 00000-0000', null],
  ['99999-9999', null],
])('of "%s" the number is %s', async (written, phone) => {
  expect(await read(`Nome;Telefone\nAna;${written}`)).toEqual([
    { name: 'Ana', phone, email: null },
  ]);
});

test('phones that nobody here can call are told in their rows and counted, unless there is another one', async () => {
  const phones = ['+351 912 345 678', '11 98765', '1,19877E+10', '+1 305 555 1234'];
  const { contacts, unread } = await readFile(
    `Nome;Telefone\n${phones.map((phone) => `Ana;${phone}`).join('\n')}`,
  );
  expect(contacts).toEqual(
    phones.map((unreadPhone) => ({ name: 'Ana', phone: null, email: null, unreadPhone })),
  );
  expect(unread).toEqual(['4 telefones']);
  const abroad = card('FN:Ana', 'TEL;TYPE=CELL:+351912345678', 'TEL:1133334444');
  expect(await readFile(abroad)).toMatchObject({
    contacts: [{ phone: '1133334444' }],
    unread: [],
  });
});

test('area codes in a column of their own belong to the phone behind them', async () => {
  const table = 'Nome;DDD;Fone;DDD;Celular\nAna;11;3333-4444;(21);98765-4321\nBia;11;33334444;;';
  const { contacts, unread } = await readFile(table);
  expect(contacts.map(({ phone }) => phone)).toEqual(['21987654321', '1133334444']);
  expect(unread).toEqual([]);
});

test.each(['DDD/Telefone', 'DDD Celular', 'DDD-Fone', 'DDD + número'])(
  'under "%s" stands the whole phone, and for some people the area code alone',
  async (title) => {
    const table = `Nome;${title}\nAna;(11) 98765-4321\nBia;11\nCaio;1133334444\nDora;11 98765`;
    const { contacts, unread } = await readFile(table);
    expect(contacts.map(({ phone }) => phone)).toEqual(['11987654321', null, '1133334444', null]);
    expect(unread).toEqual(['1 telefone']);
  },
);

test.each([
  { what: 'a workbook', content: 'PK\x03\x04\0', message: /Este arquivo é do Excel/ },
  { what: 'a PDF', content: '%PDF-1.7\n1 0 obj', message: /^Nenhum contato/ },
  { what: 'a list of products', content: 'Código;Produto\n1;Saia', message: /^Nenhum contato/ },
])('$what is refused: its lines are no people', async ({ content, message }) => {
  await expect(readFile(content)).rejects.toThrow(message);
});

test('the same phone or e-mail makes the same contact', () => {
  const contact = (name: string, phone: string | null, email: string | null = null) => ({
    name,
    phone,
    email,
  });
  const kept = withoutRepeats([
    contact('Ana', '+55 (11) 98765-4321'),
    contact('Ana 2', '11987654321', 'ana@x.com'),
    contact('Bia', null, 'bia@x.com'),
    contact('Bia 2', '1133334444', 'bia@x.com'),
    contact('Sem nada', null),
    contact('Sem nada', null),
  ]);
  expect(kept.map(({ name }) => name)).toEqual(['Ana', 'Bia', 'Sem nada', 'Sem nada']);
});
