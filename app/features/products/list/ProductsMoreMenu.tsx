import { ActionMenu, IconButton, useIsDesktop } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { useHeaderTone } from '#core/page/headerTone.ts';
import DotsThree from '~icons/ph/dots-three-bold';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import FileArrowUp from '~icons/ph/file-arrow-up';
import Swatches from '~icons/ph/swatches';
import Tag from '~icons/ph/tag';

export function ProductsMoreMenu({ onImport }: { onImport: () => void }) {
  const navigate = useNavigate();
  const isDark = useHeaderTone() === 'dark';
  const isDesktop = useIsDesktop();
  return (
    <ActionMenu
      label="Mais opções"
      trigger={
        <IconButton variant={isDark ? 'on-dark' : 'ghost'}>
          {isDesktop ? <DotsThree /> : <DotsThreeVertical />}
        </IconButton>
      }
      items={[
        { label: 'Categorias', icon: <Tag />, onSelect: () => navigate('/produtos/categorias') },
        {
          label: 'Modelos de variação',
          icon: <Swatches />,
          onSelect: () => navigate('/produtos/variacoes'),
        },
        'separator',
        { label: 'Importar planilha', icon: <FileArrowUp />, onSelect: onImport },
      ]}
    />
  );
}
