import { runInNewContext } from 'node:vm';

/** Features of Node.js that are missing in Hermes, the JavaScript engine of React Native 0.88. */
const MISSING_IN_HERMES = {
  Array: 'fromAsync',
  'Array.prototype': 'toSorted',
  'ArrayBuffer.prototype': 'maxByteLength resizable resize transfer transferToFixedLength',
  'DataView.prototype': 'getFloat16 setFloat16',
  Intl: 'supportedValuesOf PluralRules RelativeTimeFormat ListFormat Locale DisplayNames Segmenter DurationFormat',
  JSON: 'rawJSON isRawJSON',
  Math: 'f16round',
  RegExp: 'escape',
  'RegExp.prototype': 'unicodeSets compile',
  'String.prototype':
    'anchor big blink bold fontcolor fontsize fixed italics link small strike sub sup',
  globalThis:
    'Atomics console SuppressedError DisposableStack AsyncDisposableStack Float16Array SharedArrayBuffer WebAssembly',
};

/** Globals of Hermes that are not part of the JavaScript language. */
const EXTRA_GLOBALS = ['atob', 'btoa', 'TextEncoder', 'TextDecoder'];

/** Date formats that Hermes can parse. Node.js also parses others, such as "5 January 2026". */
const PARSED_DATES =
  /^([+-]\d{6}|\d{4})(?![/ ])\S*( \d[\d:.]*\S*)?$|^(Sun|Mon|Tue|Wed|Thu|Fri|Sat)\b/;

const GlobalDate = Date;
const parse = (text: string) => (PARSED_DATES.test(text) ? GlobalDate.parse(text) : Number.NaN);

const PhoneDate = new Proxy(GlobalDate, {
  get: (target, name) => (name === 'parse' ? parse : Reflect.get(target, name)),
  construct: (target, parameters, newTarget) =>
    Reflect.construct(
      target,
      parameters.length === 1 && typeof parameters[0] === 'string'
        ? [parse(parameters[0])]
        : parameters,
      newTarget,
    ),
});

const GlobalRegExp = RegExp;
const UNSUPPORTED_GROUP = /\(\?[ims-]+:/;

/**
 * Rejects regular expressions that Hermes, the phone's JavaScript engine, does not support. Checks
 * only calls of `RegExp`, because literals such as `/a/` are checked when the bundle is compiled.
 */
const PhoneRegExp = new Proxy(GlobalRegExp, {
  construct(target, [source, flags = ''], newTarget) {
    if (flags.includes('v') || UNSUPPORTED_GROUP.test(String(source)))
      throw new SyntaxError(`Invalid RegExp: /${source}/${flags}`);
    return Reflect.construct(target, [source, ...(flags ? [flags] : [])], newTarget);
  },
});

/**
 * Removes all globals and language features of Node.js that Hermes, the phone's JavaScript engine,
 * does not have. The simulated native modules can still import the modules of Node.js.
 */
export function removeFeaturesMissingInHermes() {
  const hermesGlobals = new Set<string>([
    ...runInNewContext('Object.getOwnPropertyNames(globalThis)'),
    ...EXTRA_GLOBALS,
  ]);
  for (const name of Object.getOwnPropertyNames(globalThis))
    if (!hermesGlobals.has(name)) Reflect.deleteProperty(globalThis, name);
  for (const [owner, names] of Object.entries(MISSING_IN_HERMES)) {
    const holder = owner
      .split('.')
      .reduce<object>((found, name) => Reflect.get(found, name), globalThis);
    for (const name of names.split(' ')) Reflect.deleteProperty(holder, name);
  }
  for (const [name, replacement] of Object.entries({ Date: PhoneDate, RegExp: PhoneRegExp })) {
    Object.assign(globalThis, { [name]: replacement });
    Object.assign(replacement.prototype, { constructor: replacement });
  }
  // React Native calls these functions, which Hermes has but Node.js lacks.
  Object.assign(globalThis, {
    HermesInternal: {
      hasPromise: () => true,
      enablePromiseRejectionTracker() {},
      getRuntimeProperties: () => ({}),
    },
  });
}
