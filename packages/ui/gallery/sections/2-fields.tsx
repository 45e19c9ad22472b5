import {
  CepInput,
  ChipsInput,
  Field,
  Input,
  MoneyInput,
  PasswordInput,
  PercentInput,
  PhoneInput,
  SearchInput,
  Select,
  TaxIdInput,
  Textarea,
} from '@torvi/ui';
import { useState } from 'react';

export const title = 'Campos';

export default function Fields() {
  const [money, setMoney] = useState(89_90);
  const [percent, setPercent] = useState(12.5);
  const [phone, setPhone] = useState('11987654321');
  const [document, setDocument] = useState('52998224725');
  const [cep, setCep] = useState('01310100');
  const [search, setSearch] = useState('legging');
  const [sizes, setSizes] = useState(['P', 'M', 'G']);
  const [colors, setColors] = useState<string[]>([]);

  return (
    <div className="grid gap-4 sm:grid-cols-2 lg:grid-cols-4">
      <Field label="Nome do produto" hint="Aparece no catálogo e no recibo." required>
        {(control) => <Input {...control} placeholder="Ex.: Top nadador preto" />}
      </Field>
      <Field label="Valor recebido" error="Menor que o valor a pagar.">
        {(control) => <MoneyInput {...control} value={money} onChange={setMoney} />}
      </Field>
      <Field label="Código">
        {(control) => <Input {...control} disabled defaultValue="LEG-014" />}
      </Field>
      <Field label="Desconto">
        {(control) => <PercentInput {...control} value={percent} onChange={setPercent} />}
      </Field>
      <Field label="Categoria">
        {(control) => (
          <Select {...control} placeholder="Escolha">
            <option>Leggings</option>
            <option>Tops</option>
          </Select>
        )}
      </Field>
      <Field label="Buscar">
        {(control) => <SearchInput {...control} value={search} onChange={setSearch} />}
      </Field>
      <Field label="Senha">
        {(control) => <PasswordInput {...control} defaultValue="segredo" />}
      </Field>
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
      <Field label="Observações" className="sm:col-span-2">
        {(control) => <Textarea {...control} placeholder="Ex.: entregar depois das 18h" />}
      </Field>
    </div>
  );
}
