import { Button, EmptyState } from '@torvi/ui';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Package from '~icons/ph/package';
import Plus from '~icons/ph/plus';

interface NoProductsProps {
  isTextSearch: boolean;
  /** False: the store has no products at all, not just none that match. */
  hasProducts: boolean;
  /** Searches in all categories. Absent: the text finds nothing there either, or no category is chosen. */
  onSearchAll?: (() => void) | undefined;
  /** Absent: the user may not register products. */
  onCreate?: (() => void) | undefined;
}

export function NoProducts({ isTextSearch, hasProducts, onSearchAll, onCreate }: NoProductsProps) {
  return (
    <EmptyState
      icon={isTextSearch ? <MagnifyingGlass /> : <Package />}
      {...textsFor(isTextSearch, hasProducts)}
      actions={
        <>
          {onSearchAll && (
            <Button variant="soft" onClick={onSearchAll}>
              Buscar em todas as categorias
            </Button>
          )}
          {onCreate && (
            <Button
              variant={isTextSearch ? 'outline' : 'primary'}
              leftIcon={<Plus />}
              onClick={onCreate}
            >
              Cadastrar produto
            </Button>
          )}
        </>
      }
    />
  );
}

function textsFor(isTextSearch: boolean, hasProducts: boolean) {
  if (isTextSearch) {
    return {
      title: 'Nenhum produto encontrado',
      description:
        'Confira o nome ou o código. Bipe o código de barras para buscar no cadastro todo.',
    };
  }
  if (hasProducts) {
    return {
      title: 'Nenhum produto nesta categoria',
      description: 'Escolha outra categoria ou cadastre um produto nesta.',
    };
  }
  return {
    title: 'Nenhum produto cadastrado ainda',
    description:
      'Cadastre produtos para vender com um toque. Eles também aparecem no catálogo online.',
  };
}
