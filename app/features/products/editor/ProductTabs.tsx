/*
 * Keeps the open tab of the product page in the search parameter "aba", with "cadastro" as the
 * default, so other components can read it through the same hook.
 */
import { PageTabs } from '@torvi/ui';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';

type ProductTab = 'cadastro' | 'estoque';
const tabs: { value: ProductTab; label: string }[] = [
  { value: 'cadastro', label: 'Cadastro' },
  { value: 'estoque', label: 'Estoque' },
];

export const useProductTab = () => useSearchParamState<ProductTab>('aba', 'cadastro', ['estoque']);

export function ProductTabs() {
  const [tab, setTab] = useProductTab();
  return <PageTabs value={tab} onValueChange={setTab} tabs={tabs} />;
}
