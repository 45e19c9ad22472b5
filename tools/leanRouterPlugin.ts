import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/**
 * What only the routers need that load data, prefetch or run on servers, and what stands there instead. The
 * app's own router does none of it. Where one no longer fits after an update of the package, delete it: the
 * app works all the same and gets a little larger.
 */
const cuts: [piece: RegExp | string, instead: string][] = [
  [
    /^function _renderMatches\([\s\S]*?^}/m,
    `function _renderMatches(found, parents = []) {
      return found && found.reduceRight((outlet, { route }, index) => {
        const matches = parents.concat(found.slice(0, index + 1));
        const children = route.Component
          ? React2.createElement(route.Component)
          : route.element || outlet;
        return React2.createElement(RouteContext.Provider, { value: { outlet, matches }, children });
      }, null);
    }`,
  ],
  [/^RenderErrorBoundary\.contextType = .*/m, ''],
  [/^ {2}let { isDataRoute }.*\n.*useNavigateStable.*/m, '  return useNavigateUnstable();'],
  [/let \[shouldPrefetch, .* = usePrefetchBehavior\([^)]*\);/, ''],
  ['...prefetchHandlers,', ''],
  ['mergeRefs(forwardedRef, prefetchRef)', 'forwardedRef'],
  [/return shouldPrefetch && .* : link;/, 'return link;'],
];

/** Tells developers of mistakes in the use of the library. */
const advice =
  /^( *)(?:warning\(|invariant\(\s+!?useInRouterContext\(\),)(?:.*\);|[\s\S]*?\n\1\);)$/gm;

/**
 * Leaves out what the app doesn't use of react-router. The package names its components for developers,
 * which keeps all of them in the build, and hides its build without warnings.
 */
export function leanRouter(): Plugin {
  return {
    name: 'torvi:lean-router',
    apply: 'build',
    config: () => ({
      resolve: {
        alias: {
          'react-router': fileURLToPath(
            new URL('../node_modules/react-router/dist/production/index.mjs', import.meta.url),
          ),
        },
      },
    }),
    transform: {
      filter: { id: /node_modules\/react-router\/dist\/production\// },
      handler(code) {
        let lean = code
          .replace(/^\w+\.displayName = .*;$/gm, '')
          .replace(/= (\w+\.(forwardRef|createContext|memo)\()/g, '= /* @__PURE__ */ $1');
        if (!lean.includes('function LinkWithRef(')) return lean;
        for (const [piece, instead] of cuts) {
          const before = lean;
          lean = lean.replace(piece, () => instead);
          if (lean === before)
            this.error(`react-router has changed and no longer contains ${piece}`);
        }
        return lean.replace(advice, '');
      },
    },
  };
}
