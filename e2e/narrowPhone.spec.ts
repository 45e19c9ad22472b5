import { expect, test } from './shop.ts';

/** Screen of a phone with a width of 360 points whose display is set to a larger size. */
const viewport = { width: 277, height: 492 };
test.use({ viewport, isMobile: true, hasTouch: true });

/** Text of the widest element on each page. */
const pages = {
  '/inicio': 'Compartilhar',
  '/vender': 'Bermuda ciclista',
  '/produtos': 'Publicado',
  '/estoque': 'Selecionar os sugeridos para uma compra',
  '/estoque/compras/nova': 'Adicionar parcela',
  '/catalogo': 'Compartilhar catálogo',
  '/catalogo/dados-da-loja': /^Copiar .+ para os outros dias$/,
  '/cupons/novo': 'Específicos',
  '/financas/caixa': 'Fechar caixa',
  '/financas/metas': 'Salvar meta',
  '/configuracoes/geral': 'Automático',
  '/configuracoes/pagamentos': 'Adicionar forma de pagamento',
};

test('no page is wider than a screen of 277 points', async ({ page, shop }) => {
  await shop.signIn();
  for (const [path, widest] of Object.entries(pages)) {
    await shop.open(path);
    await page.getByText(widest).filter({ visible: true }).first().waitFor();
    await expect.poll(() => page.evaluate(findWhatSticksOut), path).toEqual([]);
    // If an element is too wide, mobile browsers zoom out, and `innerWidth` grows.
    expect(await page.evaluate(() => innerWidth), path).toBe(viewport.width);
  }
});

/**
 * Returns the names of buttons, links and fields that are cut off on the right, except in rows that scroll sideways.
 */
function findWhatSticksOut(): string[] {
  const scrolls = (element: Element | null): boolean =>
    element !== null &&
    (/auto|scroll/.test(getComputedStyle(element).overflowX) || scrolls(element.parentElement));
  return [...document.querySelectorAll('button, a, input')]
    .filter((each) => each.getBoundingClientRect().right > innerWidth + 1 && !scrolls(each))
    .map((each) => each.getAttribute('aria-label') ?? each.textContent ?? '');
}
