type Run = (name: string) => object;
type Code = (require: Run, exports: object) => void;

/** `plainScriptsPlugin.ts` puts this before the app: it fetches the other files and runs them. */
function makeLoader() {
  const folder = (document.currentScript as HTMLScriptElement).src.replace(/[^/]*$/, '');
  const codes = new Map<string, Code>();
  const running = new Map<string, object>();
  const arriving = new Map<string, Promise<void>>();
  const failed = new Set<string>();

  function run(name: string): object {
    const known = running.get(name);
    if (known) return known;
    const code = codes.get(name);
    if (!code) throw new Error(`${name} is needed before it was fetched`);
    const exports = {};
    code(run, exports);
    running.set(name, exports);
    return exports;
  }

  function fetchScript(name: string) {
    const known = arriving.get(name);
    if (known) return known;
    const arrival = addScript(name).then(() => {
      // What came may be half a file, or the page of a proxy.
      if (codes.has(name)) return;
      // Whoever asks again may have a connection by then.
      arriving.delete(name);
      failed.add(name);
      throw new TypeError(`${name} could not be fetched`);
    });
    arriving.set(name, arrival);
    return arrival;
  }

  async function addScript(name: string) {
    const address = folder + name;
    // The browser may have been told to keep the wrong answer for a year: this one takes its place.
    if (failed.has(name)) {
      const fresh = fetch(address, { cache: 'reload' });
      await fresh.then((answer) => answer.text()).catch(() => {});
    }
    await new Promise((resolve) => {
      const script = document.createElement('script');
      script.src = address;
      script.onload = resolve;
      script.onerror = resolve;
      document.head.append(script);
    });
  }

  return {
    run,
    /** Each file calls this with its code, which runs when it is first needed. */
    add: (name: string, code: Code) => void codes.set(name, code),
    /** Stands in for `import()`. The others are what the file needs to run. */
    load: (name: string, ...others: string[]) =>
      Promise.all([name, ...others].map(fetchScript)).then(() => run(name)),
  };
}

Object.assign(window, { torvi: makeLoader() });
