/*
 * Renders a table that compares the two catalogue versions feature by feature. Each entry of the
 * list becomes a row with one cell per version, holding either its text or the check mark from
 * `Yes`. The name serves as React key, so it must be unique.
 */
import CheckCircle from '~icons/ph/check-circle-fill';

/** Features of the two versions of the catalogue. Absent text: the version has the feature, shown as a check mark. */
const features: readonly { name: string; classic?: string; modern?: string }[] = [
  { name: 'Banners', classic: 'Um por vez', modern: 'Em carrossel' },
  { name: 'Títulos', classic: 'Simples', modern: 'Com destaque editorial' },
  { name: 'Cupons de desconto' },
  { name: 'Checkout com frete e Pix' },
  { name: 'Pedidos pelo WhatsApp' },
  { name: 'Busca, categorias e destaques' },
  { name: 'Cores e logotipo da loja' },
];

/**
 * `??` puts the check mark only where the text is absent, so an empty string would leave the cell
 * blank. There is no way yet to mark a feature as lacking: leaving out its text claims that the
 * version has it.
 */
export function ThemeFeatures() {
  return (
    <table className="w-full table-fixed text-label">
      <caption className="sr-only">Recursos de cada versão</caption>
      <thead className="text-caption text-ink-3">
        <tr>
          <th scope="col" className="w-2/5 py-2 text-left font-medium">
            Recurso
          </th>
          <th scope="col" className="px-2 py-2 font-medium">
            Clássico
          </th>
          <th scope="col" className="px-2 py-2 font-semibold text-primary-strong">
            Novo
          </th>
        </tr>
      </thead>
      <tbody className="divide-y divide-line border-line border-t">
        {features.map(({ name, classic, modern }) => (
          <tr key={name}>
            <th scope="row" className="py-2.5 text-left font-medium">
              {name}
            </th>
            <td className="px-2 py-2.5 text-center text-ink-2">{classic ?? <Yes />}</td>
            <td className="px-2 py-2.5 text-center">{modern ?? <Yes />}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/**
 * The icon is hidden from screen readers, so the visually hidden word gives the cell its meaning
 * for them.
 */
const Yes = () => (
  <>
    <CheckCircle aria-hidden="true" className="mx-auto text-success" />
    <span className="sr-only">Sim</span>
  </>
);
