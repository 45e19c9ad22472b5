import Dress from '~icons/ph/dress-fill';
import Handbag from '~icons/ph/handbag-fill';
import Hoodie from '~icons/ph/hoodie-fill';
import Sneaker from '~icons/ph/sneaker-fill';
import './shopPicture.css';

// These icons must not be used in the app's menu. The build would put shared icons into the code of the signed-in app,
// and the sign-in page would then load that code too.
const products = [
  { icon: <Hoodie />, color: 'bg-[#c9beff]' },
  { icon: <Sneaker />, color: 'bg-[#ffd27a]' },
  { icon: <Dress />, color: 'bg-[#ffb3a1]' },
  { icon: <Handbag />, color: 'bg-[#9edfcb]' },
];

const weekSales = ['38%', '52%', '44%', '66%', '58%', '84%', '72%'];

const card = 'shop-card absolute rounded-[20px] p-4 shadow-float inset-ring inset-ring-dark-line';

/** Shows a decorative picture of a shop's screens. Loaded after the form beside it. */
export function ShopPicture() {
  return (
    <div
      aria-hidden="true"
      className="relative hidden h-128 animate-appear xl:block [@media(max-height:43rem)]:scale-80"
    >
      <div className="absolute top-1/2 -right-50 size-124 -translate-y-1/2 rounded-full bg-[#6b4eff]" />
      <div className={`${card} inset-x-0 top-23 bg-dark-2 [--delay:0.1s] [--float:5px]`}>
        <b className="font-semibold">Vender</b>
        <div className="my-3 grid grid-cols-2 gap-2">
          {products.map(({ icon, color }) => (
            <span
              key={color}
              className={`grid aspect-6/5 place-items-center rounded-xl text-on-accent [&_svg]:size-10 ${color}`}
            >
              {icon}
            </span>
          ))}
        </div>
        <span className="grid h-11 place-items-center rounded-lg bg-primary font-semibold">
          Concluir venda
        </span>
      </div>
      <div
        className={`${card} top-0 -right-5 grid w-58 gap-2 bg-dark-3 [--delay:0.6s] [--float:7px]`}
      >
        <div className="flex items-center gap-2.5">
          <span className="mx-1 size-2.5 animate-pulse rounded-full bg-accent ring-4 ring-accent/20 motion-reduce:animate-none" />
          <span>
            <b className="block font-semibold">Novo pedido</b>
            <span className="text-caption text-on-dark-2">pelo catálogo</span>
          </span>
        </div>
        <div className="flex gap-1.5 text-caption">
          <span className="rounded-full bg-success-soft px-2.25 py-0.75 text-success">
            Pix pago
          </span>
          <span className="rounded-full bg-dark-2 px-2.25 py-0.75 text-on-dark-2">Retirada</span>
        </div>
      </div>
      <div className={`${card} -bottom-10 -left-9 w-54 bg-dark-3 [--delay:1s] [--float:4px]`}>
        <b className="text-label font-semibold">Vendas da semana</b>
        <div className="mt-2.5 flex h-16 items-end gap-1.25">
          {weekSales.map((height, day) => (
            <i
              key={height}
              className={`shop-bar grow rounded-t-[5px] rounded-b-[2px] ${day === 5 ? 'bg-accent' : 'bg-ink-3/55'}`}
              style={{ height, animationDelay: `${0.8 + day * 0.06}s` }}
            />
          ))}
        </div>
      </div>
    </div>
  );
}
