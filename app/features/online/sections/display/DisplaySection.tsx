/*
 * Renders the form for what the catalogue shows: five switches, a choice between grid and list,
 * and a sort menu. The saved catalogue goes through displayOf into useCatalogSection, which
 * returns the form that the controls read and write, and the state that is spread on
 * CatalogSection. A switch passes form.set an object with just its own key, while the view and the
 * sort order get their props from form.value and form.text. The component itself sends no request.
 */
import type { CatalogSettings, CatalogSort } from '@torvi/contracts';
import { OptionCards, Select, SwitchRow } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Rows from '~icons/ph/rows';
import SquaresFour from '~icons/ph/squares-four';
import { CatalogSection, type CatalogSectionProps } from '../CatalogSection.tsx';
import { useCatalogSection } from '../useCatalogSection.ts';

/**
 * Picks the seven settings edited in this section. Its keys are the names used with form.values,
 * form.set, form.value and form.text below, so a new control needs its setting here first. Other
 * catalogue settings, such as the domain, stay out of this form.
 */
const displayOf = (catalog: CatalogSettings) => ({
  showPrices: catalog.showPrices,
  showSearch: catalog.showSearch,
  showCategories: catalog.showCategories,
  showFeatured: catalog.showFeatured,
  showOutOfStock: catalog.showOutOfStock,
  defaultView: catalog.defaultView,
  defaultSort: catalog.defaultSort,
});

/**
 * Options of the sort menu, in the order shown. The type rejects a misspelt value, but a
 * CatalogSort value left out of the list causes no type error: it just can't be chosen. The form
 * holds the value, such as 'price_asc', and the user reads the label, "Menor preço".
 */
const sorts: readonly { value: CatalogSort; label: string }[] = [
  { value: 'featured', label: 'Destaques primeiro' },
  { value: 'best_sellers', label: 'Mais vendidos' },
  { value: 'recent', label: 'Novidades (mais recentes)' },
  { value: 'price_asc', label: 'Menor preço' },
  { value: 'price_desc', label: 'Maior preço' },
  { value: 'name', label: 'Nome (A a Z)' },
];

/** Edits which parts the catalogue shows, and its default view and sort order. Customers can change the view. */
export function DisplaySection({ catalog, title }: CatalogSectionProps) {
  // displayOf is declared outside the component, so the hook gets the same function on each
  // render.
  const { form, state } = useCatalogSection(catalog, displayOf);
  // Read from the form, not from the catalogue, so a description follows its switch before
  // anything is saved: with showPrices turned off, the text becomes "Os preços ficam ocultos no
  // catálogo."
  const { showPrices, showSearch, showCategories, showFeatured, showOutOfStock } = form.values;

  // The title comes after the spread of state, so it would win over a title in state.
  return (
    <CatalogSection {...state} title={title}>
      <SettingsCard title="O que aparece no catálogo" flush>
        <SwitchRow
          title="Mostrar preços"
          description={
            showPrices
              ? 'Os preços aparecem em todos os produtos.'
              : 'Os preços ficam ocultos no catálogo.'
          }
          checked={showPrices}
          onCheckedChange={(checked) => form.set({ showPrices: checked })}
        />
        <SwitchRow
          title="Busca de produtos"
          description="Campo de busca no topo do catálogo."
          checked={showSearch}
          onCheckedChange={(checked) => form.set({ showSearch: checked })}
        />
        <SwitchRow
          title="Filtros por categoria"
          description="Atalhos para navegar pelas categorias."
          checked={showCategories}
          onCheckedChange={(checked) => form.set({ showCategories: checked })}
        />
        <SwitchRow
          title="Seção de destaques"
          description="Vitrine com os produtos marcados como destaque."
          checked={showFeatured}
          onCheckedChange={(checked) => form.set({ showFeatured: checked })}
        />
        <SwitchRow
          title="Mostrar produtos sem estoque"
          description={
            showOutOfStock
              ? 'Aparecem marcados como esgotados.'
              : 'Somem do catálogo quando o estoque acaba.'
          }
          checked={showOutOfStock}
          onCheckedChange={(checked) => form.set({ showOutOfStock: checked })}
        />
      </SettingsCard>
      <SettingsCard
        title="Visualização padrão"
        description="Como os produtos aparecem ao abrir o catálogo. O cliente pode trocar."
      >
        <OptionCards
          aria-label="Visualização padrão"
          {...form.value('defaultView')}
          options={[
            {
              value: 'grid',
              label: 'Grade',
              description: 'Fotos grandes, 2 por linha',
              icon: <SquaresFour />,
            },
            {
              value: 'list',
              label: 'Lista',
              description: 'Mais produtos por tela',
              icon: <Rows />,
            },
          ]}
        />
      </SettingsCard>
      <SettingsCard title="Ordenação padrão">
        <FormField form={form} name="defaultSort" label="Ordenar produtos por">
          {(control) => (
            <Select {...control} {...form.text('defaultSort')}>
              {sorts.map(({ value, label }) => (
                <option key={value} value={value}>
                  {label}
                </option>
              ))}
            </Select>
          )}
        </FormField>
      </SettingsCard>
    </CatalogSection>
  );
}
