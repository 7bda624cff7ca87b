declare module '*.svg' {
  import type { FunctionComponent } from 'react';
  import type { SvgProps } from 'react-native-svg';

  const Drawing: FunctionComponent<SvgProps>;
  export default Drawing;
}

declare module '*.css';

/** The number under which the bundler knows the file. */
declare module '*.woff2' {
  const file: number;
  export default file;
}
