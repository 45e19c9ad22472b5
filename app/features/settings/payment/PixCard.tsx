/*
 * Edits the store's Pix key together with the recipient's name and city, all kept as one `pix`
 * object in the page's form. Each change builds a new object from the current one, and the faults
 * are worked out again on each render and shown at the fields. The key input varies with the key
 * type, and picking another type empties the key. Name and city are turned into capitals during
 * typing and can be taken over from the store's data. A complete entry can be tried out in the
 * test sheet before it is saved.
 */
import {
  isValidPixKey,
  maxPixCityLength,
  maxPixKeyLength,
  maxPixNameLength,
  type PixKeyType,
  type PixSettings,
  pixKeyTypes,
} from '@torvi/contracts';
import {
  Button,
  Field,
  type FieldControl,
  Input,
  InputField,
  type InputProps,
  PhoneInput,
  SelectField,
  SwitchRow,
  TaxIdInput,
} from '@torvi/ui';
import { type ChangeEvent, useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import PixLogo from '~icons/ph/pix-logo-fill';
import QrCode from '~icons/ph/qr-code';
import type { PaymentForm } from './methodList.ts';
import { PixTestSheet } from './PixTestSheet.tsx';
import { isComplete, pixFaults, pixKeyTypeLabels, toPixText } from './pixKey.ts';

/** Edits the Pix key with which the store creates its own QR codes. */
export function PixCard({ form }: { form: PaymentForm }) {
  const { pix } = form.values;
  const { company } = useMe();
  const [isTesting, setTesting] = useState(false);
  const faults = pixFaults(pix);
  // Starts from the `pix` of the current render. Several fields must therefore change in one call:
  // of two calls in the same event, the second would undo the first.
  const change = (changes: Partial<PixSettings>) => form.set({ pix: { ...pix, ...changes } });

  function changeKey(key: string) {
    // True while no key was saved before and the one in the form isn't valid yet, so the automatic
    // switch-on happens at the step from invalid to valid. If the user then turns Pix off and
    // edits the key from one valid value to another, it stays off. Any other edit changes the key
    // alone.
    const isFirst = form.saved.pix.key === '' && !isValidPixKey(pix.key, pix.keyType);
    if (!isFirst || !isValidPixKey(key, pix.keyType)) return change({ key });
    // A store that enters its first valid key wants to use Pix, so Pix is switched on and the recipient is filled in.
    change({
      key,
      enabled: true,
      merchantName: pix.merchantName || toPixText(company.name, maxPixNameLength),
      merchantCity: pix.merchantCity || toPixText(company.city, maxPixCityLength),
    });
  }

  return (
    <SettingsCard
      id="pix"
      icon={<PixLogo />}
      title="Pix"
      description="QR Code com o valor da venda, direto na sua conta, sem taxa e sem intermediário."
      flush
    >
      <SwitchRow
        title="Cobrar com QR Code Pix"
        description="Mostra o QR Code na hora de receber no PDV, no recibo e no catálogo online."
        checked={pix.enabled}
        onCheckedChange={(enabled) => change({ enabled })}
      />
      <div className="grid grid-cols-1 gap-4 p-4 sm:grid-cols-2 sm:px-5">
        <SelectField
          label="Tipo de chave"
          value={pix.keyType}
          onChange={({ target }) => change({ keyType: target.value as PixKeyType, key: '' })}
        >
          {pixKeyTypes.map((type) => (
            <option key={type} value={type}>
              {pixKeyTypeLabels[type]}
            </option>
          ))}
        </SelectField>
        <Field label="Chave Pix" error={faults.key}>
          {(control) => (
            <KeyInput {...control} type={pix.keyType} value={pix.key} onChange={changeKey} />
          )}
        </Field>
        <CapitalsField
          label="Nome de quem recebe"
          error={faults.merchantName}
          hint={`Até ${maxPixNameLength} letras, sem acentos.`}
          placeholder="NOME DA LOJA"
          maxLength={maxPixNameLength}
          own={company.name}
          value={pix.merchantName}
          onChange={(merchantName) => change({ merchantName })}
        />
        <CapitalsField
          label="Cidade"
          error={faults.merchantCity}
          hint={`Até ${maxPixCityLength} letras.`}
          placeholder="SAO PAULO"
          maxLength={maxPixCityLength}
          own={company.city}
          value={pix.merchantCity}
          onChange={(merchantCity) => change({ merchantCity })}
        />
      </div>
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3.5 sm:px-5">
        <Button
          variant="soft"
          size="sm"
          leftIcon={<QrCode />}
          disabled={!isComplete(pix)}
          onClick={() => setTesting(true)}
        >
          Testar QR Code
        </Button>
        <p className="text-caption text-ink-3">Gera um Pix de R$ 1,00 para você conferir.</p>
      </div>
      <PixTestSheet open={isTesting} onClose={() => setTesting(false)} pix={pix} />
    </SettingsCard>
  );
}

/**
 * Placeholders that show the expected format. The `Record` type makes the compiler demand an entry
 * for each key type.
 */
const samples: Readonly<Record<PixKeyType, string>> = {
  cpf: '000.000.000-00',
  cnpj: '00.000.000/0000-00',
  email: 'contato@sualoja.com.br',
  phone: '(11) 98888-7777',
  random: '123e4567-e89b-12d3-a456-426614174000',
};

/**
 * `Field` supplies the inherited properties through its render function; they are spread onto
 * whichever input is chosen.
 */
interface KeyInputProps extends FieldControl {
  type: PixKeyType;
  value: string;
  onChange: (key: string) => void;
}

/**
 * Picks the input that suits the key type. `type` is taken out of the props first, because
 * otherwise a value such as `cpf` would be spread onto the input as its HTML type.
 */
function KeyInput({ type, onChange, ...control }: KeyInputProps) {
  const field = { ...control, placeholder: samples[type] };
  if (type === 'phone') return <PhoneInput {...field} onChange={onChange} />;
  if (type === 'cpf') return <TaxIdInput {...field} inputMode="numeric" onChange={onChange} />;
  if (type === 'cnpj') return <TaxIdInput {...field} onChange={onChange} />;
  // Handles e-mail and random keys. Automatic capitals and corrections would alter the key, so
  // they are off, and spaces around a pasted key are trimmed.
  return (
    <Input
      {...field}
      inputMode={type === 'email' ? 'email' : 'text'}
      autoCapitalize="none"
      autoCorrect="off"
      autoComplete="off"
      spellCheck={false}
      maxLength={maxPixKeyLength}
      onChange={({ target }) => onChange(target.value.trim())}
    />
  );
}

interface CapitalsFieldProps extends Pick<InputProps, 'placeholder'> {
  label: string;
  /**
   * Gives way to the suggestion while one is offered.
   */
  hint: string;
  error: string | undefined;
  /**
   * Limits the suggestion as well as the typed text.
   */
  maxLength: number;
  /** Name or city from the store's data, offered as a suggestion. */
  own: string | null;
  value: string;
  onChange: (text: string) => void;
}

/**
 * Text field for the recipient's name or city, with a button that fills in the store's own data.
 */
function CapitalsField({
  label,
  hint,
  error,
  maxLength,
  own,
  value,
  onChange,
  placeholder,
}: CapitalsFieldProps) {
  const suggestion = toPixText(own, maxLength);
  // Nothing is offered if the suggestion is empty or already entered. Accepting it makes both
  // texts equal, so the button disappears by itself.
  const isOffered = suggestion !== '' && suggestion !== value;
  const offer = (
    <Button variant="link" onClick={() => onChange(suggestion)}>
      Usar “{suggestion}”
    </Button>
  );

  return (
    <InputField
      label={label}
      error={
        error && (
          <>
            {error} {isOffered && offer}
          </>
        )
      }
      hint={isOffered ? offer : hint}
      value={value}
      onChange={(event) => onChange(typedInCapitals(event))}
      maxLength={maxLength}
      placeholder={placeholder}
      autoCapitalize="characters"
      autoComplete="off"
      spellCheck={false}
    />
  );
}

/**
 * Puts the capital letters into the input directly. If React did this when rendering, the caret would jump to the end.
 */
function typedInCapitals({ target }: ChangeEvent<HTMLInputElement>): string {
  // Cutting comes after the conversion because capitals can be longer: with a limit of 5, "straß"
  // becomes "STRASS" and then "STRAS". The input must have a `maxLength`; without one the DOM
  // reports -1, and `slice(0, -1)` would drop the last character.
  const capitals = target.value.toUpperCase().slice(0, target.maxLength);
  if (capitals !== target.value) {
    // Has to be read before the value is assigned, since the assignment moves the caret.
    const caret = target.selectionStart;
    target.value = capitals;
    // Example: typing "j" into "LOA" after the "O" gives "LOjA" with the caret at 3. The text
    // becomes "LOJA" and the caret returns to 3, behind the new letter.
    target.setSelectionRange(caret, caret);
  }
  // Equals what the input now contains, so React finds nothing to change when it renders this
  // value.
  return capitals;
}
