/*
 * Offers a menu that leads to the product categories and the variation templates. It holds no form
 * or state: a tap on an entry only navigates to a route from `paths`. The subtitles go through
 * `Whole`, so that their full text stays readable on narrow screens.
 */
import { ListGroup, ListItem, NewBadge, Notice } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import Lightbulb from '~icons/ph/lightbulb';
import Stack from '~icons/ph/stack';
import Tag from '~icons/ph/tag';

export function ProductSettingsPage() {
  // The entries navigate through click handlers instead of links, so they need this function from
  // the router, and the page has to be rendered inside one.
  const navigate = useNavigate();
  return (
    <SettingsPageLayout
      title="Produtos"
      description="Organize o estoque com categorias e crie as grades de cor e tamanho uma vez só. Depois é só escolher ao cadastrar."
    >
      <ListGroup inset>
        <ListItem
          leading={<Tag />}
          title="Categorias"
          subtitle={<Whole>Agrupe produtos no PDV e no catálogo (ex.: Blusas, Calças)</Whole>}
          onClick={() => navigate(paths.productCategories)}
        />
        <ListItem
          leading={<Stack />}
          title="Variações (grade)"
          badge={<NewBadge />}
          subtitle={<Whole>Modelos de cor, tamanho e numeração para reaproveitar</Whole>}
          onClick={() => navigate(paths.variations)}
        />
      </ListGroup>
      <Notice tone="neutral" icon={<Lightbulb />}>
        Dica: com as variações prontas, o estoque é controlado por tamanho e cor, e o catálogo
        mostra só o que tem disponível.
      </Notice>
    </SettingsPageLayout>
  );
}

/** Lets a subtitle wrap instead of being cut off, since phones can't show it on one line. */
function Whole({ children }: { children: string }) {
  // Set on an inner element, this overrides a `white-space` value inherited from the list item
  // without changing how other list items treat their subtitles.
  return <span className="whitespace-normal">{children}</span>;
}
