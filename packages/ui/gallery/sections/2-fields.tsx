/*
 * Shows the form fields in a grid, each in a different situation: with a hint, an error, a
 * placeholder, a starting value or disabled. Inputs with a `value` are controlled by the state of
 * `Fields`, one state per input, while those with `defaultValue` or only a placeholder keep their
 * own text. Inputs without a label of their own sit inside `Field`, which hands them its control
 * props through a render function.
 */
import {
  CepInput,
  ChipsInput,
  Field,
  InputField,
  MoneyField,
  PasswordField,
  PercentInput,
  PhoneInput,
  SearchInput,
  SelectField,
  TaxIdInput,
  TextareaField,
} from '@torvi/ui';
import { useState } from 'react';

export const title = 'Campos';

export default function Fields() {
  // The separator only sets the last two digits apart: the number is 8990, which is 89.90 counted
  // in cents.
  const [money, setMoney] = useState(89_90);
  const [percent, setPercent] = useState(12.5);
  // Phone, tax number and CEP are kept as bare digits in strings, without punctuation. A number
  // would drop the leading zero of a CEP such as 01310100.
  const [phone, setPhone] = useState('11987654321');
  // Hides the browser's global `document` inside this component.
  const [document, setDocument] = useState('52998224725');
  const [cep, setCep] = useState('01310100');
  const [search, setSearch] = useState('legging');
  const [sizes, setSizes] = useState(['P', 'M', 'G']);
  // Starts empty to show the field without chips. The type argument is needed because an empty
  // array alone gives no element type to infer.
  const [colors, setColors] = useState<string[]>([]);

  // `control` is spread first, so the `value` and `onChange` written after it win over props of
  // the same name. The error texts are constants and stay whatever is typed.
  return (
    <div className="grid gap-4 sm:grid-cols-2 lg:grid-cols-4">
      <InputField
        label="Nome do produto"
        hint="Aparece no catálogo e no recibo."
        required
        placeholder="Ex.: Top nadador preto"
      />
      <MoneyField
        label="Valor recebido"
        error="Menor que o valor a pagar."
        value={money}
        onChange={setMoney}
      />
      <InputField label="Código" disabled defaultValue="LEG-014" />
      <Field label="Desconto">
        {(control) => <PercentInput {...control} value={percent} onChange={setPercent} />}
      </Field>
      <SelectField label="Categoria" placeholder="Escolha">
        <option>Leggings</option>
        <option>Tops</option>
      </SelectField>
      <Field label="Buscar">
        {(control) => <SearchInput {...control} value={search} onChange={setSearch} />}
      </Field>
      <PasswordField label="Senha" defaultValue="segredo" />
      <Field label="Telefone">
        {(control) => <PhoneInput {...control} value={phone} onChange={setPhone} />}
      </Field>
      <Field label="CPF ou CNPJ">
        {(control) => <TaxIdInput {...control} value={document} onChange={setDocument} />}
      </Field>
      <Field label="CEP">
        {(control) => <CepInput {...control} value={cep} onChange={setCep} />}
      </Field>
      <Field label="Tamanhos" hint="Um por vez, ou colados: PP, P, M, G" className="sm:col-span-2">
        {(control) => <ChipsInput {...control} value={sizes} onChange={setSizes} />}
      </Field>
      <Field label="Cores" error="Adicione pelo menos um valor">
        {(control) => <ChipsInput {...control} value={colors} onChange={setColors} />}
      </Field>
      <Field label="Tags">
        {() => <ChipsInput value={['fitness', 'verão']} onChange={() => {}} disabled />}
      </Field>
      <TextareaField
        label="Observações"
        className="sm:col-span-2"
        placeholder="Ex.: entregar depois das 18h"
      />
    </div>
  );
}
