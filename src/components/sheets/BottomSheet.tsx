import { useState } from 'react';
import { useConfirmUnload } from '@/platform/confirmUnload';
import { DiscardChangesSheet } from './DiscardChangesSheet';
import { type FrameProps, SheetFrame, type SheetProps } from './SheetFrame';

export type { SheetProps };

interface Props extends FrameProps {
  /** Holds something typed: whoever doesn't press a button is asked before it goes. */
  unsaved?: boolean;
}

/** What rises from the foot of the screen. `<BottomSheet open={open} onClose={() => setOpen(false)} title={t('GROUPS')}>…</BottomSheet>` */
export function BottomSheet({ unsaved = false, onClose, children, ...frame }: Props) {
  const [asked, setAsked] = useState<Parameters<SheetProps['onClose']>[0]>();
  useConfirmUnload(frame.open && unsaved);
  return (
    <SheetFrame
      {...frame}
      onClose={(by) => (unsaved && by !== 'button' ? setAsked(by) : onClose(by))}
    >
      {children}
      <DiscardChangesSheet
        open={asked !== undefined}
        onClose={() => setAsked(undefined)}
        onLeave={() => asked && onClose(asked)}
      />
    </SheetFrame>
  );
}
