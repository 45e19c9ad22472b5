/**
 * Words, each with the abbreviations and synonyms that suppliers use for it. Not listed: abbreviations that are the
 * beginning of a word, such as "sold" for "soldável", because they are recognised anyway, and abbreviations that can
 * stand for several words.
 */
const spellings: Readonly<Record<string, string>> = {
  // Colours
  amarelo: 'am amar',
  azul: 'az azl',
  bege: 'bg bge',
  branco: 'bc bco bca bran brco',
  cinza: 'cinz cz cza',
  dourado: 'dou dour',
  laranja: 'lrj',
  marinho: 'marinha',
  nude: 'nd',
  prata: 'prateado prateada',
  preto: 'pt pto pta prt prto',
  rosa: 'rs rsa',
  roxo: 'rx',
  tinto: 'tto',
  transparente: 'cristal',
  verde: 'vd vde',
  vermelho: 'verm vm vrm',

  // Age and gender
  adulto: 'ad adt',
  bebe: 'bb baby',
  cachorro: 'cao caes',
  feminino: 'menina',
  infantil: 'inf infant kids',
  juvenil: 'juv',
  masculino: 'menino',

  // Properties
  descafeinado: 'descaf',
  desnatado: 'desn desnat',
  semidesnatado: 'semi semidesn',
  fino: 'fina',
  grande: 'gde grd',
  integral: 'int integ integr',
  liso: 'lisa',
  reto: 'reta',
  direito: 'ld dir direita',
  esquerdo: 'le esq esquerda',

  // Kinds of goods
  adesivo: 'cola',
  agua: 'ag dagua',
  biscoito: 'bolacha',
  bluetooth: 'bt',
  cabo: 'fio',
  caixa: 'cx',
  capa: 'capinha case',
  conjunto: 'cj cjto kit kt jogo jg',
  creme: 'cr',
  dente: 'dental',
  galaxy: 'samsung',
  gota: 'gotas gts',
  higienico: 'sanitario sanitaria sanit',
  iphone: 'ip iph',
  led: 'luz',
  manga: 'mg',
  notebook: 'note',
  queijo: 'qjo qj',
  sache: 'sch',
  sapato: 'calcado calcados',
  shampoo: 'sh xampu',
  vestido: 'vst',
  vinho: 'vh vho',
};

/** Builds a map from each spelling to its word, such as "az" to "azul". */
export const bySpelling = (words: Readonly<Record<string, string>>): ReadonlyMap<string, string> =>
  new Map(
    Object.entries(words).flatMap(([word, written]) =>
      written.split(' ').map((each) => [each, word] as const),
    ),
  );

const fullWords = bySpelling(spellings);

/**
 * Patterns for abbreviations of several words or with a slash, each with its replacement. They are applied in this
 * order.
 */
export const phrases: readonly (readonly [RegExp, string])[] = [
  // Colours
  [/\b(?:azul|az)[ -]mar\b/g, 'marinho'],
  [/\b(?:azul|az|verde|vd)[ -](?=marinho|royal|petroleo|turquesa|militar|musgo)/g, ''],
  [/\b(azul|verde|rosa|cinza|marrom)[ -](?=claro|escuro|bebe)/g, '$1'],
  [/\boff(?: ?white)?\b/g, 'offwhite'],
  // Colours of light: warm light counts as yellow, cold light as white. Suppliers also write them in kelvin.
  [/(?<=^|\b(?:led|lamp[a-z]*|luz|branc[oa]|bc[oa]?)\b.*)(?:branc[oa] )?quente\b/g, 'amarelo'],
  [/(?<=^|\b(?:led|lamp[a-z]*|luz|branc[oa]|bc[oa]?)\b.*)fri[oa]\b/g, 'branco'],
  [/\b(?:2[257]|30)00 ?k\b/g, 'amarelo'],
  [/\b4[05]00 ?k\b/g, 'neutro'],
  [/\b[56][05]00 ?k\b/g, 'branco'],

  // Clothes and shoes
  [/\bm ?\/ ?c\b|\bmc\b|\b(?:manga|mg) curta\b/g, 'mangacurta'],
  [/\bm ?\/ ?l\b|(?<![\d/] ?)\bml\b|\b(?:manga|mg) longa\b/g, 'mangalonga'],
  [/\bmenin([ao])s?\b/g, 'infantil menin$1'],
  [/\bt-?shirt/g, 'camiseta'],
  [/\bfio (\d+)\b/g, 'fio $1den'],
  [/\bt\.? ?u\b\.?|\bu\b/g, 'unico'],
  [/\bc (?=curto|medio|longo|alto)/g, 'cano '],

  // Games and toys. "Jogo" is removed before the name of a game, because many suppliers leave it out.
  [/\b(?:jogo|jg)(?: d[aeo])? (?=(?:baralho|bingo|cartas|dama|domino|ludo|memoria|xadrez)\b)/g, ''],
  [/\bmassa (?:de |p\/ ?|para )?modelar\b/g, 'massinha'],
  [/\br\/ ?c\b|\bc\/ ?r\b/g, 'controle remoto'],

  // Other goods
  [/^refri(?:g|gerante)?\b\.? */g, ''],
  [/^sem (?=[a-z])/g, 'semente '],
  [/\bld ?\/ ?le\b/g, ''],
  [/\bc\/ ?ag\b/g, 'com agulha'],
  [/\b(?:pto|pt|ponto)(?: de)? luz\b/g, 'pontodeluz'],
  [/\bac-?iii\b/g, 'ac3'],
  [/\bac-?ii\b/g, 'ac2'],
  [/\bac-?i\b/g, 'ac1'],
  [/\bd'(?=agua)/g, ''],
  [/\bdupla face\b/g, 'duplaface'],
  [/\bln\b/g, 'long neck'],
  // Waterproof ratings such as "IP65" are removed, since "IP" also stands for "iPhone".
  [/\bip ?(?:20|[4-6]\d)\b/g, ''],
  // School notebooks: "10X1 200F" has 10 subjects ("matérias") and 200 sheets.
  [/\b(\d\d?) ?x ?1 (?=\d+ ?f)/g, '$1materia '],
  [/\busb[- ]?(?:tipo[- ]?)?c\b|\b(?:tipo|type)[- ]?c\b/g, 'usbc'],
  [/\bmicro[- ]?usb\b|\b(?:usb )?v8\b/g, 'microusb'],
];

const wordsOf = (text: string) => text.trim().split(/\s+/);
const setOf = (text: string) => new Set(wordsOf(text));

export const colours = setOf(`
  amarelo azul bege branco bordo bronze caramelo chumbo cinza coral dourado fume grafite incolor laranja lilas marinho
  marrom militar mostarda musgo neutro nude offwhite petroleo pink prata preto rosa rose roxo royal terracota tinto turquesa
  verde vermelho vinho violeta
  azulbebe azulclaro azulescuro cinzaclaro cinzaescuro marromclaro marromescuro rosabebe rosaclaro rosaescuro
  verdeclaro verdeescuro`);

/**
 * Goods for which another colour means another product, even if the name in the store has no colour: "Espumante brut"
 * isn't "Espumante brut rosé".
 */
export const goodsDistinguishedByColour = wordsOf(
  'acucar arroz chocolate espumante feijao pimenta suco vinho',
);

/** Words that are ignored when names are compared, such as articles, packaging, "novo" and "original". */
export const fillers = setOf(`
  a ao as com da das de do dos e em na no o os ou para por x
  adulto aro cor grade mescla modelo mod novo nova numero orig original referencia sort sortido sortida sortidos tam tamanho tipo unissex
  bandeja bisnaga br caixa caps cxa display dp fardo fd frasco fr garrafa gfa galao gl lata lt pacote par pares pct pet pote rolo rl saco sc tp und un`);

/** Words that distinguish the models of a product, such as "Pro" in "iPhone 13 Pro". */
export const models = setOf('fe lite max mini plus pro ultra');

/**
 * Words that distinguish products. If only one of two names contains such a word, the products are different: "Leite"
 * isn't "Leite integral".
 */
export const distinctions = new Set([
  ...models,
  ...setOf(`
  bebe infantil juvenil gestante
  descafeinado desnatado diet integral light organico semidesnatado zero
  cargo cropped flare jogger oversized skinny
  abacaxi banana baunilha coco limao maca maracuja melancia morango pessego tropical
  conjunto duplo refil rosca triplo`),
]);

/**
 * Materials and finishes. Suppliers often write them and stores seldom do, so they say little about whether two names
 * mean the same product.
 */
export const materials = wordsOf(`
  algodao aluminio ceramica cotton couro elastano flanela inox latex linho lycra madeira malha metal microfibra moletom
  nylon pelucia plastico plush poliamida poliester polietileno porcelana pvc renda ribana silicone suedine tricot tule
  veludo viscose
  brilhante cromado especial estampado galvanizado impermeavel legitimo oficial reforcado tradicional universal`);

/** Short words that aren't abbreviations of longer ones: "sal" (salt) isn't short for "salmão" (salmon). */
export const wholeWords = setOf(
  'anel azul cal cor flor gel luz mar mel metal pa pao papel par sal sol te tv',
);

/** Returns the full, masculine form of a word: "pto" and "preta" → "preto". */
export function normalizeWord(word: string): string {
  const masculine = word.replace(/a$/, 'o');
  if (colours.has(masculine) || distinctions.has(masculine)) return masculine;
  return fullWords.get(word) ?? word;
}
