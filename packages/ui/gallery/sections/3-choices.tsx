/*
 * Shows the components for choosing something: switches, steppers, checkboxes, chips, tabs, cards
 * and a filter menu. `Choices` holds all the state, and related examples share one piece of it, so
 * a choice made in one is seen in its siblings in other sizes or colours. The tables above the
 * component supply the options, and their `value` strings must match the starting states. Disabled
 * examples mostly have constant values and so do not follow the shared state.
 */
import {
  Checkbox,
  Chip,
  type ChipTone,
  FilterMenu,
  ListGroup,
  OptionCards,
  PillTabs,
  QuantityStepper,
  SegmentedControl,
  Switch,
  SwitchRow,
  Tabs,
  TabsPanel,
  ThemeSwitch,
} from '@torvi/ui';
import { useState } from 'react';
import Package from '~icons/ph/package';
import Scooter from '~icons/ph/scooter';
import Storefront from '~icons/ph/storefront';
import { Samples } from '../Samples.tsx';

export const title = 'Escolhas';

/**
 * Typed by `ChipTone`, so each tone must have a text or the type check fails. The chips made from
 * it have no handlers and show the tones at rest.
 */
const tones: Record<ChipTone, string> = {
  neutral: 'Cupom',
  primary: 'Pronto',
  success: 'Pago',
  warning: 'Pendente',
  danger: 'Atrasado',
  info: 'Online',
  accent: 'Novidade',
  ink: 'Esgotados',
};

/**
 * The order matters: the last `OptionCards` picks its icons from a separate array by index, so 0
 * gets the storefront, 1 the scooter and 2 the package. A fourth card would get `undefined` as its
 * icon until one is added there. The first `OptionCards` takes `slice(0, 2)`, which leaves out the
 * disabled card at index 2.
 */
const deliveryCards = [
  { value: 'pickup', label: 'Retirada', description: 'A cliente busca na loja' },
  { value: 'courier', label: 'Motoboy', description: 'Entrega própria no bairro' },
  { value: 'post', label: 'Correios', description: 'PAC ou SEDEX', disabled: true },
];

/**
 * Covers different label and count shapes: no count at all, a count of zero, counts of two and
 * three digits, and one long label. Both `PillTabs` use this list, on a light and on a dark
 * background.
 */
const categories = [
  { value: 'all', label: 'Todos' },
  { value: 'leggings', label: 'Leggings', count: 38 },
  { value: 'tops', label: 'Tops', count: 27 },
  { value: 'socks', label: 'Meias', count: 0 },
  { value: 'coats', label: 'Casacos e corta-ventos', count: 12 },
  { value: 'accessories', label: 'Acessórios', count: 140 },
];

export default function Choices() {
  // Shared by switches, checkboxes and the first switch row, so the ones that show it change
  // together.
  const [isChecked, setChecked] = useState(true);
  // A string, because the options' values are strings. Both period controls share it, and the
  // starting `'7'` is in both lists. The option `'90'` exists only in the small control, where it
  // is disabled.
  const [days, setDays] = useState('7');
  // Shared by both sets of cards and the filter menu. The menu's handler may receive no choice,
  // and `?? 'pickup'` then returns the state to the first card, so it stays a string.
  const [delivery, setDelivery] = useState('pickup');
  const [category, setCategory] = useState('all');
  // Only the first chip displays this state and toggles it. The chips for delivery, no cost and
  // size set it to a fixed value: removing "Sem custo" sets `false` and clears the first chip, and
  // clicking "Entrega" sets `true` and selects it again. Those chips stay on the page, since their
  // removal handlers only write this state.
  const [hasDiscount, setDiscount] = useState(true);
  const [quantity, setQuantity] = useState(2);
  // Shows a stepper with fractions: from 0.5, one step of 0.125 up gives 0.625 and one down gives
  // 0.375. Both numbers are exact in binary, so repeated steps gather no rounding error.
  const [kilos, setKilos] = useState(0.5);
  // Shared by the light and the dark `Tabs`, so both show the same panel. Each tab's `value` must
  // equal that of its `TabsPanel`.
  const [tab, setTab] = useState('items');

  // The `as const` on the variant list keeps the literals `'light'` and `'dark'`; otherwise
  // `variant` would be a plain `string`. The filter menu gets only `value` and `label` of each
  // card, so descriptions and the disabled mark don't reach it.
  return (
    <>
      <Samples>
        <Switch checked={isChecked} onCheckedChange={setChecked} aria-label="Ligado" />
        <Switch checked={!isChecked} onCheckedChange={setChecked} aria-label="Desligado" />
        <Switch size="sm" checked={isChecked} onCheckedChange={setChecked} aria-label="Pequeno" />
        <Switch checked disabled onCheckedChange={setChecked} aria-label="Sem acesso" />
        <QuantityStepper value={quantity} onChange={setQuantity} min={1} max={12} />
        <QuantityStepper size="sm" value={kilos} onChange={setKilos} step={0.125} label="Quilos" />
        <ThemeSwitch />
        <ThemeSwitch size="sm" showLabels={false} />
        <ThemeSwitch variant="icon" size="sm" />
        <div className="flex items-center gap-2 rounded-xl bg-dark p-2">
          <ThemeSwitch tone="on-dark" showLabels={false} />
          <ThemeSwitch tone="on-dark" variant="icon" />
        </div>
      </Samples>
      <Samples>
        <Checkbox checked={isChecked} onCheckedChange={setChecked} aria-label="Escolher" />
        <Checkbox
          checked={isChecked}
          onCheckedChange={setChecked}
          label="Guardei os códigos em um lugar seguro"
          description="Ex.: gerenciador de senhas ou papel guardado."
        />
        <Checkbox checked onCheckedChange={setChecked} label="Desligado" disabled />
        <SegmentedControl
          aria-label="Período do gráfico"
          value={days}
          onChange={setDays}
          options={[
            { value: '7', label: '7 dias' },
            { value: '30', label: '30 dias' },
          ]}
        />
        <SegmentedControl
          aria-label="Período do gráfico"
          size="sm"
          value={days}
          onChange={setDays}
          options={[
            { value: '7', label: '7 dias' },
            { value: '30', label: '30 dias' },
            { value: '90', label: '90 dias', disabled: true },
          ]}
        />
      </Samples>
      <Samples>
        <Chip selected={hasDiscount} onClick={() => setDiscount(!hasDiscount)}>
          Desconto 10%
        </Chip>
        <Chip onClick={() => setDiscount(true)} icon={<Scooter />}>
          Entrega
        </Chip>
        <Chip tone="warning" onRemove={() => setDiscount(false)}>
          Sem custo
        </Chip>
        <Chip selected onClick={() => setDiscount(true)} onRemove={() => setDiscount(false)}>
          Preta / M
        </Chip>
        <Chip disabled onClick={() => {}}>
          Desligado
        </Chip>
        {Object.entries(tones).map(([tone, text]) => (
          <Chip key={tone} tone={tone as ChipTone}>
            {text}
          </Chip>
        ))}
        <Chip size="sm">Pequeno</Chip>
        <Chip size="sm" selected onRemove={() => {}}>
          Pequeno
        </Chip>
      </Samples>
      <PillTabs
        aria-label="Categorias"
        value={category}
        onChange={setCategory}
        items={categories}
      />
      <div className="rounded-2xl bg-dark p-2">
        <PillTabs
          aria-label="Categorias"
          variant="dark"
          value={category}
          onChange={setCategory}
          items={categories}
        />
      </div>
      <div className="grid gap-4 lg:grid-cols-2">
        {(['light', 'dark'] as const).map((variant) => (
          <div key={variant} className="overflow-hidden rounded-xl">
            <Tabs
              variant={variant}
              value={tab}
              onValueChange={setTab}
              tabs={[
                { value: 'items', label: 'Itens', badge: '3' },
                { value: 'stock', label: 'Estoque' },
              ]}
            >
              <TabsPanel value="items">Três itens</TabsPanel>
              <TabsPanel value="stock">Nada em estoque</TabsPanel>
            </Tabs>
          </div>
        ))}
      </div>
      <ListGroup inset>
        <SwitchRow
          title="Som ao chegar pedido"
          description="Toca um aviso quando um pedido novo chega pelo catálogo online."
          badge={<Chip size="sm">Novo</Chip>}
          checked={isChecked}
          onCheckedChange={setChecked}
        />
        <SwitchRow title="Divulgar no catálogo" checked={false} onCheckedChange={setChecked} />
        <SwitchRow title="Sem acesso" disabled checked onCheckedChange={setChecked} />
      </ListGroup>
      <OptionCards
        aria-label="Entrega"
        value={delivery}
        onChange={setDelivery}
        options={deliveryCards.slice(0, 2)}
      />
      <OptionCards
        aria-label="Entrega"
        columns={3}
        value={delivery}
        onChange={setDelivery}
        options={deliveryCards.map((card, index) => ({
          ...card,
          icon: [<Storefront key="0" />, <Scooter key="1" />, <Package key="2" />][index],
        }))}
      />
      <FilterMenu
        label="Entrega"
        value={delivery}
        onChange={(chosen) => setDelivery(chosen ?? 'pickup')}
        options={deliveryCards.slice(0, 3).map(({ value, label }) => ({ value, label }))}
      />
    </>
  );
}
