import * as v from 'valibot';
import { isDayKey } from '../dates/days.ts';
import {
  isForeignPhone,
  nationalDigits,
  normalizeCep,
  normalizeWhatsapp,
} from '../format/contact.ts';
import { isValidTaxId, normalizeTaxId } from '../format/documents.ts';
import { normalizeUf } from '../format/states.ts';
import { permissionKeys } from '../team/permissions.ts';

/** Largest file in a request body: 2 MB. */
export const maxUploadBytes = 2_097_152;
export const maxImageBytes = 10 * 1024 * 1024;

// Numbers, choices and flags -----------------------------------------------------------------------

export const numberFrom = (min: number, max: number) =>
  v.pipe(v.number(), v.minValue(min), v.maxValue(max));

export const integerFrom = (min: number, max: number) =>
  v.pipe(v.number(), v.integer(), v.minValue(min), v.maxValue(max));

/** An integer from 0, without an upper limit. */
export const wholeNumber = v.pipe(v.number(), v.integer(), v.minValue(0));

export const choice = <const Values extends readonly string[]>(values: Values) =>
  v.picklist(values);

export const withDefault = <
  const S extends v.GenericSchema,
  const D extends v.Default<S, undefined>,
>(
  schema: S,
  value: D,
) => v.optional(schema, value);

export const flag = (initial: boolean) => v.optional(v.boolean(), initial);

// Amounts and quantities ---------------------------------------------------------------------------

export const maxCents = 1_000_000_000;
export const maxQuantity = 1_000_000;

export const centsField = v.pipe(
  v.number(),
  v.integer(),
  v.minValue(0, 'O valor não pode ser negativo'),
  v.maxValue(maxCents, 'O valor máximo é R$ 10.000.000,00'),
);
/** An amount that may be negative, such as a balance. */
export const signedCentsField = v.pipe(
  v.number(),
  v.integer(),
  v.minValue(-maxCents, 'O valor mínimo é −R$ 10.000.000,00'),
  v.maxValue(maxCents, 'O valor máximo é R$ 10.000.000,00'),
);
export const optionalCentsField = v.nullish(centsField);
/** An amount of at least 1 cent. 0 is refused, since it means that the user left the field empty. */
export const amountField = v.pipe(centsField, v.minValue(1, 'Informe o valor'));
export const quantityField = v.pipe(v.number(), v.gtValue(0), v.maxValue(maxQuantity));

// Texts --------------------------------------------------------------------------------------------

// Largest lengths in characters, for schemas and for input fields. Limits that only one schema uses are defined next to
// that schema.

/** Longest name of a payment method or a fee, which receipts print next to an amount. */
export const maxAmountLabelLength = 40;
/** Longest name of a category, an account or a carrier. */
export const maxLabelLength = 60;
/** Longest code: SKU, barcode, supplier's product code or document number. */
export const maxCodeLength = 60;
/** Longest name of a person, company or product. */
export const maxNameLength = 120;
/** Longest reason for a return, a discount or another correction. */
export const maxReasonLength = 200;
/** Longest remark of a few sentences, such as on an item, a canceled order or a receipt. */
export const maxRemarkLength = 300;
/** Longest comment on a whole task, such as a stock count or closing the cash drawer. */
export const maxCommentLength = 500;
export const maxNotesLength = 1_000;
export const maxEmailLength = 254;

export const text = (max: number) => v.pipe(v.string(), v.maxLength(max));
export const trimmedText = (max: number) => v.pipe(v.string(), v.trim(), v.maxLength(max));

// With the default '', an absent text fails with the same message as an empty one.
export const requiredText = (max: number, message = 'Campo obrigatório') =>
  v.optional(v.pipe(v.string(message), v.trim(), v.minLength(1, message), v.maxLength(max)), '');

/** An optional text. Null, absent and empty all become null. */
export const optionalText = (max: number) =>
  v.nullish(
    v.pipe(
      trimmedText(max),
      v.transform((value) => value || null),
    ),
    null,
  );

/** Largest number of tags on a customer or product, and longest tag in characters. */
export const tagLimits = { max: 20, maxLength: 30 } as const;
export const tagsField = v.optional(
  v.pipe(v.array(trimmedText(tagLimits.maxLength)), v.maxLength(tagLimits.max)),
  [],
);

export const addressLengths = {
  street: 120,
  number: 20,
  complement: 60,
  district: 80,
  city: 80,
} as const;
export const addressFields = {
  zipCode: optionalText(9),
  street: optionalText(addressLengths.street),
  number: optionalText(addressLengths.number),
  complement: optionalText(addressLengths.complement),
  district: optionalText(addressLengths.district),
  city: optionalText(addressLengths.city),
  state: optionalText(2),
};

export const idField = v.pipe(v.string(), v.uuid('Identificador inválido'));
/** An optional id. Null and absent both become null. */
export const optionalIdField = v.nullish(idField, null);

/** Error message for an incomplete token. Tokens come from links in e-mails, which may be cut off. */
const brokenLink = 'Este link está incompleto. Abra-o de novo pela mensagem que você recebeu.';
export const tokenField = v.pipe(
  v.string(),
  v.minLength(10, brokenLink),
  v.maxLength(200, brokenLink),
);

export const emailField = v.optional(
  v.pipe(
    v.string('E-mail inválido'),
    v.trim(),
    v.toLowerCase(),
    v.email('E-mail inválido'),
    v.maxLength(maxEmailLength),
  ),
  '',
);

export const optionalEmailField = v.nullish(
  v.union([
    v.pipe(
      v.string(),
      v.trim(),
      v.literal(''),
      v.transform(() => null),
    ),
    emailField,
  ]),
  null,
);

const shortPassword = 'A senha precisa ter pelo menos 8 caracteres';
export const passwordField = v.optional(
  v.pipe(v.string(), v.minLength(8, shortPassword), v.maxLength(128, 'Senha muito longa')),
  '',
);

/**
 * Password of an existing account. The minimum length isn't checked, because the password may be older than this rule.
 */
export const knownPasswordField = v.optional(
  v.pipe(v.string(), v.minLength(1, 'Informe a senha'), v.maxLength(128)),
  '',
);

export const colorField = v.pipe(v.string(), v.regex(/^#[0-9a-f]{6}$/i, 'Cor inválida'));
export const permissionKeyField = v.picklist(permissionKeys, 'Permissão inválida');

/**
 * An optional text in a fixed format. `normalize` returns null for an invalid text. Null, absent and empty all become
 * null.
 */
const normalizedText = (normalize: (text: string) => string | null, message: string) =>
  v.nullish(
    v.pipe(
      trimmedText(30),
      v.transform((value) => ({ value: value && normalize(value), isEmpty: value === '' })),
      v.check(({ value, isEmpty }) => isEmpty || value !== null, message),
      v.transform(({ value }) => value || null),
    ),
    null,
  );

/** An optional CPF or CNPJ. */
export const taxIdField = v.nullish(
  v.pipe(
    trimmedText(30),
    v.transform((value) => normalizeTaxId(value)),
    v.check((id) => [0, 11, 14].includes(id.length), 'Complete o CNPJ ou o CPF'),
    v.check(
      (id) => id === '' || isValidTaxId(id),
      // Only a CNPJ can contain letters.
      ({ input }) =>
        `CNPJ ou CPF inválido. Confira ${input.length === 14 && /\D/.test(input) ? 'letras e números' : 'os números'}.`,
    ),
    v.transform((id) => id || null),
  ),
  null,
);

const phoneOfBrazil = (isPhone: (phone: string) => boolean, foreignText: string) =>
  v.pipe(
    trimmedText(30),
    v.check((phone) => !isForeignPhone(phone), foreignText),
    v.check((phone) => phone === '' || isPhone(phone), 'Telefone inválido. Use DDD e número.'),
  );

/**
 * Phone of a customer or supplier, converted to the international format. The area code may be missing, as in imported
 * contacts.
 */
export const phoneField = v.nullish(
  v.pipe(
    phoneOfBrazil(
      (phone) => normalizeWhatsapp(phone) !== null,
      'Só telefones do Brasil. Anote este nas observações.',
    ),
    v.transform((phone) => normalizeWhatsapp(phone)),
  ),
  null,
);

/** Phone of the store or a user, stored as typed. The area code is required. */
export const ownPhoneField = v.nullish(
  v.pipe(
    phoneOfBrazil((phone) => /^\d{10,11}$/.test(nationalDigits(phone)), 'Só telefones do Brasil.'),
    v.transform((phone) => phone || null),
  ),
  null,
);

export const cepField = normalizedText(normalizeCep, 'Informe o CEP com 8 números');
export const stateField = normalizedText(normalizeUf, 'UF inválida');

// Dates --------------------------------------------------------------------------------------------

/** Tells whether a date is between 1900 and 2199. Other years are typing errors, such as "0026" or "20266". */
const isNearDay = (value: string) => isDayKey(value) && value >= '1900' && value < '2200';

export const dayKeyField = v.pipe(v.string(), v.check(isNearDay, 'Data inválida (use AAAA-MM-DD)'));

export const monthKeyField = v.pipe(
  v.string(),
  v.regex(/^(19|2[01])\d\d-(0[1-9]|1[0-2])$/, 'Mês inválido (use AAAA-MM)'),
);

/** A date, or a date with time and UTC offset. */
export const dateOrDateTimeField = v.pipe(
  v.string('Data inválida'),
  v.check(
    (value) =>
      isNearDay(value.slice(0, 10)) &&
      (value.length === 10 || (dateTime.test(value) && !Number.isNaN(Date.parse(value)))),
    'Data inválida',
  ),
);

const dateTime = /^[\d-]{10}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})$/;

// Query texts --------------------------------------------------------------------------------------

/** A number in a query string, where all values are strings. */
const numberText = v.pipe(
  v.union([v.number(), v.pipe(v.string(), v.trim(), v.nonEmpty())]),
  v.transform(Number),
  v.number(),
);

export const queryInteger = (min: number, max: number, initial: number) =>
  v.optional(v.pipe(numberText, v.integer(), v.minValue(min), v.maxValue(max)), initial);

export const queryBoolean = v.pipe(
  v.union([v.boolean(), v.picklist(['true', 'false', '1', '0'])]),
  v.transform((value) => value === true || value === 'true' || value === '1'),
);

export const maxSearchLength = 100;
export const searchText = v.optional(trimmedText(maxSearchLength));
