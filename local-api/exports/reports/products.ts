/*
 * Defines the export of the product catalog, one line per listed product in order of name. The
 * generator adds the category's name to each product, and the columns take everything else from
 * the product itself. Stock stays empty for products without stock control, and the cost column
 * disappears for users without its permission.
 */
import { categories } from '../../products/categories.ts';
import { products, type StoredProduct } from '../../products/products.ts';
import { money, quantity, report, text, unit } from '../report.ts';

/**
 * Cells can't hold booleans, so flags are exported as words.
 */
const yesOrNo = (isTrue: boolean) => (isTrue ? 'Sim' : 'Não');

interface Listed {
  product: StoredProduct;
  /**
   * Undefined if the lookup finds no category, which leaves the cell empty.
   */
  category: string | undefined;
}

export const productsReport = report<Listed>({
  type: 'products',
  label: 'Produtos',
  description: 'Cadastro de produtos com preços e estoque.',
  fileName: 'produtos',
  usesPeriod: false,
  *rows({ db, storeId }) {
    // The stock report uses the same filter and order, so both files go through the same products
    // in the same sequence.
    const listed = { companyId: storeId, isListed: true };
    for (const product of products.each(db, listed, { order: 'name' })) {
      yield { product, category: categories.get(db, product.categoryId)?.name };
    }
  },
  columns: [
    text('Produto', ({ product }) => product.name, { width: 34 }),
    text('Código', ({ product }) => product.code, { width: 12 }),
    text('Código de barras', ({ product }) => product.barcode),
    text('Categoria', ({ category }) => category),
    text('Variações', ({ product }) => product.variants.map(({ name }) => name).join(', '), {
      width: 30,
      inSheetsOnly: true,
    }),
    money('Preço', ({ product }) => product.priceCents),
    money('Promoção', ({ product }) => product.promoPriceCents),
    money('Custo', ({ product }) => product.costCents, { permission: 'products.view_cost' }),
    quantity('Estoque', ({ product }) => (product.manageStock ? product.stock : null)),
    quantity('Mínimo', ({ product }) => product.minStock, { inSheetsOnly: true }),
    unit('Unidade', ({ product }) => product.unit),
    quantity('Vendidos', ({ product }) => product.soldQty, { inSheetsOnly: true }),
    text('No catálogo', ({ product }) => yesOrNo(product.showInCatalog), {
      width: 11,
      inSheetsOnly: true,
    }),
    text('Ativo', ({ product }) => yesOrNo(product.isActive), { width: 8, inSheetsOnly: true }),
    text('Etiquetas', ({ product }) => product.tags.join(', '), { inSheetsOnly: true }),
  ],
});
