/*
 * Renders the menu with the less frequent product actions: two entries navigate to pages of their
 * own, while the import is reported to the caller, which opens it on the same page.
 */
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import FileArrowUp from '~icons/ph/file-arrow-up';
import Swatches from '~icons/ph/swatches';
import Tag from '~icons/ph/tag';

/**
 * Checks no permission itself, so the component that renders it has to.
 */
export function ProductsMoreMenu({ onImport }: { onImport: () => void }) {
  const navigate = useNavigate();
  return (
    <OverflowMenu
      items={[
        { label: 'Categorias', icon: <Tag />, onSelect: () => navigate(paths.productCategories) },
        {
          label: 'Modelos de variação',
          icon: <Swatches />,
          onSelect: () => navigate(paths.variations),
        },
        'separator',
        { label: 'Importar planilha', icon: <FileArrowUp />, onSelect: onImport },
      ]}
    />
  );
}
