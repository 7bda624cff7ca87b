import { runInNewContext } from 'node:vm';

/** What Hermes, as React Native 0.88 takes it, lacks of the engine in Node.js. */
const LACKING = {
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

/** What Hermes has besides the language itself. */
const OFFERED = ['atob', 'btoa', 'TextEncoder', 'TextDecoder'];

/** It reads what the standard asks for, where other engines guess: no "5 January 2026". */
const READABLE = /^([+-]\d{6}|\d{4})(?![/ ])\S*( \d[\d:.]*\S*)?$|^(Sun|Mon|Tue|Wed|Thu|Fri|Sat)\b/;

const GlobalDate = Date;
const parse = (text: string) => (READABLE.test(text) ? GlobalDate.parse(text) : Number.NaN);

const PhoneDate = new Proxy(GlobalDate, {
  get: (known, name) => (name === 'parse' ? parse : Reflect.get(known, name)),
  construct: (known, given, asked) =>
    Reflect.construct(
      known,
      given.length === 1 && typeof given[0] === 'string' ? [parse(given[0])] : given,
      asked,
    ),
});

const GlobalRegExp = RegExp;
const UNKNOWN_GROUP = /\(\?[ims-]+:/;

/** A literal that Hermes can't read is found when the bundle is compiled. */
const PhoneRegExp = new Proxy(GlobalRegExp, {
  construct(known, [source, flags = ''], asked) {
    if (flags.includes('v') || UNKNOWN_GROUP.test(String(source)))
      throw new SyntaxError(`Invalid RegExp: /${source}/${flags}`);
    return Reflect.construct(known, [source, ...(flags ? [flags] : [])], asked);
  },
});

/**
 * Makes this process the engine of a phone: neither Node.js nor anything that Hermes lacks is there
 * any more. The stand-ins import what they need of Node.js from its modules.
 */
export function emulateHermes() {
  const language = new Set<string>([
    ...runInNewContext('Object.getOwnPropertyNames(globalThis)'),
    ...OFFERED,
  ]);
  for (const name of Object.getOwnPropertyNames(globalThis))
    if (!language.has(name)) Reflect.deleteProperty(globalThis, name);
  for (const [owner, names] of Object.entries(LACKING)) {
    const holder = owner
      .split('.')
      .reduce<object>((found, name) => Reflect.get(found, name), globalThis);
    for (const name of names.split(' ')) Reflect.deleteProperty(holder, name);
  }
  for (const [name, stricter] of Object.entries({ Date: PhoneDate, RegExp: PhoneRegExp })) {
    Object.assign(globalThis, { [name]: stricter });
    Object.assign(stricter.prototype, { constructor: stricter });
  }
  // What React Native asks its engine for.
  Object.assign(globalThis, {
    HermesInternal: {
      hasPromise: () => true,
      enablePromiseRejectionTracker() {},
      getRuntimeProperties: () => ({}),
    },
  });
}
