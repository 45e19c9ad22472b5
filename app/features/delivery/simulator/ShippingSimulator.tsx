/*
 * Asks what delivery to a CEP would cost under settings that may not be saved yet, and shows the
 * answer. The form becomes a request when the button is pressed; that request and the settings in
 * askedWith together feed useShippingSimulation. Later edits of the settings renew the answer by
 * themselves, while edits in the form wait for the next press. The origin found in an answer is
 * handed to the parent, and a failure takes the place of the result.
 */
import {
  addressLengths,
  type DeliverySettings,
  formatCep,
  normalizeCep,
  type ShippingOrigin,
  type ShippingPackage,
} from '@torvi/contracts';
import {
  Button,
  CepInput,
  cx,
  DecimalField,
  Field,
  Form,
  InputField,
  MoneyField,
  Notice,
  SegmentedControl,
  SelectField,
  Skeleton,
  scrollBehavior,
  useDebouncedValue,
} from '@torvi/ui';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ApiError } from '#core/api/errors.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Calculator from '~icons/ph/calculator';
import { useShippingSimulation } from '../api/shipping.ts';
import { ProductPicker } from './ProductPicker.tsx';
import { SimulationResult } from './SimulationResult.tsx';
import {
  emptySimulation,
  type SimulationRequest,
  type SimulatorForm,
  simulationRequest,
} from './simulatorForm.ts';

interface ShippingSimulatorProps {
  /** Delivery settings as currently edited, including unsaved changes. */
  settings: DeliverySettings;
  isUnsaved: boolean;
  onOrigin: (origin: ShippingOrigin) => void;
}

/**
 * The order sets the layout in BoxFields: the first two fields take half a row each, the other
 * three a third. "as const" keeps the names literal, so they can index a ShippingPackage.
 */
const boxFields = [
  { name: 'weightGrams', label: 'Peso', suffix: 'g', decimals: 0, max: 30_000 },
  { name: 'quantity', label: 'Qtd.', suffix: '', decimals: 0, max: 100 },
  { name: 'lengthCm', label: 'Compr.', suffix: 'cm', decimals: 1, max: 100 },
  { name: 'widthCm', label: 'Largura', suffix: 'cm', decimals: 1, max: 100 },
  { name: 'heightCm', label: 'Altura', suffix: 'cm', decimals: 1, max: 100 },
] as const;

/** Calculates what a customer would pay for delivery with the settings as currently edited. */
export function ShippingSimulator({ settings, isUnsaved, onOrigin }: ShippingSimulatorProps) {
  const { zipCode: storeZip } = useMe().company;
  const [form, setForm] = useState(emptySimulation);
  // The request of the last valid press, or null before the first one. Typing in the form doesn't
  // touch it.
  const [question, setQuestion] = useState<SimulationRequest | null>(null);
  const [isCepMissing, setCepMissing] = useState(false);
  /**
   * Settings used for the simulation. Edited settings take effect after 600 ms without a change, or at once when the
   * button is pressed.
   */
  const [askedWith, setAskedWith] = useState(settings);
  const settled = useDebouncedValue(settings, 600);
  const [lastSettled, setLastSettled] = useState(settled);
  // Setting state during rendering makes React render again before it shows anything, so no frame
  // appears with outdated settings. The comparison stops this from looping: on the next pass both
  // values are the same.
  if (settled !== lastSettled) {
    setLastSettled(settled);
    setAskedWith(settled);
  }
  const answer = useShippingSimulation(question && { ...question, delivery: askedWith }, {
    keepsPrevious: true,
  });
  const fault = faultOf(answer.error);

  // Lets the effect below call the newest onOrigin without depending on it. As a dependency, a new
  // function from the parent would run the effect again for the same data.
  const tellOrigin = useEffectEvent(onOrigin);
  const { data } = answer;
  const result = useRef<HTMLDivElement>(null);
  // A ref, because nothing on screen depends on it and changing it shouldn't cause a render.
  const wasAsked = useRef(false);
  useEffect(() => {
    if (!data) return;
    tellOrigin(data.origin);
    // Scrolls only after the button was pressed, not when the result updates because settings were edited.
    if (wasAsked.current)
      result.current?.scrollIntoView({ block: 'nearest', behavior: scrollBehavior() });
    // Each press allows one scroll. Without this reset, the next answer caused by edited settings
    // would move the page too.
    wasAsked.current = false;
  }, [data]);

  const change = (changes: Partial<SimulatorForm>) =>
    setForm((before) => ({ ...before, ...changes }));
  // The other contents need no list, so an empty product list blocks just the "products" choice.
  const isEmpty = form.contents === 'products' && form.products.length === 0;

  function simulate() {
    // The CEP is checked before the products, so its message appears even when the press leads to
    // no request.
    const isValid = normalizeCep(form.zipCode) !== null;
    setCepMissing(!isValid);
    if (!isValid || isEmpty) return;
    const asked = simulationRequest(form, settings);
    // Compares with the question and settings of the last press or settled edit, so it has to run
    // before the state is set below. Contents are compared because simulationRequest builds a new
    // object for the press.
    const isRepeated = deepEqual([asked, settings], [question, askedWith]);
    // An unchanged question wouldn't start a new request by itself. Pressing again therefore
    // fetches by hand, but just after an error or when the answer is stale; a fresh answer stays
    // as it is.
    if (isRepeated && (answer.isError || answer.isStale)) void answer.refetch();
    // A repeated press with a good answer may bring no new data. A flag set then would stay on and
    // scroll at some later settings edit.
    wasAsked.current = !isRepeated || answer.isError;
    setQuestion(asked);
    // Skips the 600 ms wait. When the delayed value catches up it is this same object, so it
    // changes nothing.
    setAskedWith(settings);
  }

  const { localDelivery, shipping } = settings;
  const box = shipping.calculated.defaultPackage;
  // The zone field appears just when zones decide the fee and there is at least one to choose.
  const offersZones =
    localDelivery.enabled && localDelivery.feeMode === 'zones' && localDelivery.zones.length > 0;
  // Both CEPs are normalised before they are compared, so the shortcut button disappears once the
  // store's CEP is entered, with or without the hyphen.
  const storeCep = normalizeCep(storeZip);
  return (
    <SettingsCard
      id="simulador"
      title="Simulador de frete"
      description="Veja quanto o cliente paga antes de salvar."
    >
      <Form onSubmit={simulate} className="grid gap-4">
        <div className="grid grid-cols-[3fr_2fr] gap-3">
          <Field
            label="CEP do cliente"
            error={isCepMissing ? 'Informe o CEP com 8 números.' : fault?.ofCep}
          >
            {(control) => (
              <CepInput
                {...control}
                autoComplete="off"
                placeholder="00000-000"
                value={form.zipCode}
                onChange={(zipCode) => {
                  change({ zipCode });
                  // Takes the message away while the user types; the next press checks again.
                  setCepMissing(false);
                }}
              />
            )}
          </Field>
          <InputField
            label="Número"
            autoComplete="off"
            maxLength={addressLengths.number}
            placeholder="Opcional"
            value={form.number}
            onChange={({ target }) => change({ number: target.value })}
          />
        </div>
        {storeCep && storeCep !== normalizeCep(form.zipCode) && (
          <Button
            variant="link"
            className="-mt-2 justify-self-start"
            onClick={() => change({ zipCode: storeCep })}
          >
            Usar o CEP da loja ({formatCep(storeCep)})
          </Button>
        )}
        <div className="grid gap-2">
          <p className="font-medium text-label">O que vai no pacote</p>
          <SegmentedControl
            aria-label="O que vai no pacote"
            value={form.contents}
            onChange={(contents) =>
              change({
                contents,
                goodsCents: goodsFor(contents, form.goodsCents),
              })
            }
            options={[
              { value: 'default', label: 'Padrão' },
              { value: 'products', label: 'Produtos' },
              { value: 'package', label: 'Medidas' },
            ]}
          />
          {form.contents === 'default' && (
            <p className="text-caption text-ink-3">
              {`Usa a embalagem padrão da loja (${box.weightGrams} g, ${[box.lengthCm, box.widthCm, box.heightCm].map((side) => side.toLocaleString('pt-BR')).join(' × ')} cm).`}
            </p>
          )}
          {form.contents === 'products' && (
            <ProductPicker products={form.products} onChange={(products) => change({ products })} />
          )}
          {form.contents === 'package' && (
            <BoxFields box={form.box} onChange={(changed) => change({ box: changed })} />
          )}
        </div>
        <div className={cx('grid gap-3', offersZones && 'grid-cols-2')}>
          <MoneyField
            label="Valor dos produtos"
            hint={
              form.contents === 'products'
                ? 'Vazio, usa o preço dos produtos escolhidos.'
                : 'Conta para o pedido mínimo das regras e o valor declarado.'
            }
            allowEmpty={form.contents === 'products'}
            value={form.goodsCents}
            onChange={(goodsCents) => change({ goodsCents })}
          />
          {offersZones && (
            <SelectField
              label="Bairro ou região"
              hint="Vazio, sugerimos pelo bairro do CEP."
              value={form.zoneId}
              onChange={({ target }) => change({ zoneId: target.value })}
            >
              <option value="">Sugerir pelo CEP</option>
              {localDelivery.zones.map(({ id, name }) => (
                <option key={id} value={id}>
                  {name}
                </option>
              ))}
            </SelectField>
          )}
        </div>
        <div className="grid gap-1.5">
          <Button
            type="submit"
            variant="soft"
            leftIcon={<Calculator />}
            disabled={isEmpty}
            loading={answer.isLoading}
          >
            Simular frete
          </Button>
          {isEmpty && <p className="text-caption text-ink-3">Escolha pelo menos um produto.</p>}
        </div>
      </Form>
      {fault?.message && (
        <Notice tone="danger" role="alert">
          {fault.message}
        </Notice>
      )}
      {!fault && data && (
        <div ref={result}>
          <SimulationResult
            simulation={data}
            isUnsaved={isUnsaved}
            isOutdated={answer.isFetching}
          />
        </div>
      )}
      {answer.isLoading && (
        <div role="status" aria-label="Simulando" className="grid gap-2.5">
          <Skeleton className="h-4 w-2/3" />
          <Skeleton className="h-4" />
          <Skeleton className="h-4 w-1/2" />
        </div>
      )}
    </SettingsCard>
  );
}

/**
 * Returns the value of the goods after a change of the parcel's contents. Null: the prices of the chosen products
 * apply.
 */
function goodsFor(contents: SimulatorForm['contents'], typedCents: number | null): number | null {
  const usual = emptySimulation.goodsCents;
  // An untouched usual value gives way to the product prices, but a typed one stays. If the usual
  // value is 15000 cents, 15000 becomes null and 9000 remains 9000.
  if (contents === 'products') return typedCents === usual ? null : typedCents;
  // Leaving "products" with an empty field brings the usual value back, since the field can't be
  // empty for the other contents. A typed 0 is kept, because ?? replaces just null and undefined.
  return typedCents ?? usual;
}

interface BoxFieldsProps {
  box: ShippingPackage;
  onChange: (box: ShippingPackage) => void;
}

/**
 * Passes on a whole new box with one side, the weight or the quantity changed. Values below 1 are
 * raised to 1, so entering 0 gives 1 and 0.5 cm becomes 1 cm.
 */
function BoxFields({ box, onChange }: BoxFieldsProps) {
  return (
    <div className="grid grid-cols-6 gap-3">
      {boxFields.map(({ name, label, ...field }, index) => (
        <DecimalField
          key={name}
          label={label}
          className={index < 2 ? 'col-span-3' : 'col-span-2'}
          {...field}
          value={box[name]}
          onChange={(value) => onChange({ ...box, [name]: Math.max(value, 1) })}
        />
      ))}
    </div>
  );
}

/**
 * Sorts a failure by where it is shown: ofCep goes under the CEP field, message into the notice.
 * Either one hides an earlier result, as the result needs faultOf to return undefined.
 */
function faultOf(error: Error | null): { ofCep?: string; message?: string } | undefined {
  if (!error) return undefined;
  // Errors of other kinds get a general text, because they lack the fields and code read below.
  if (!(error instanceof ApiError)) {
    return { message: 'Não foi possível simular agora. Tente de novo.' };
  }
  const ofCep = error.fields['zipCode'];
  // Returned without a message, so the same fault isn't told twice.
  if (ofCep) return { ofCep };
  return error.code === 'RATE_LIMITED'
    ? { message: 'Muitas consultas seguidas. Espere um minuto e simule de novo.' }
    : { message: error.message };
}
