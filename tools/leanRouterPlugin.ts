import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/**
 * Removes the unused parts of react-router from the build. Its `displayName` assignments would keep all of its
 * components in the bundle. The alias is needed because the package doesn't export its production build.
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
        return code
          .replace(/^\w+\.displayName = .*;$/gm, '')
          .replace(/= (\w+\.(forwardRef|createContext|memo)\()/g, '= /* @__PURE__ */ $1');
      },
    },
  };
}
