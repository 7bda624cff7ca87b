import { useState } from 'react';
import { useUnloadQuestion } from '@/platform/unloadQuestion';
import { LeaveQuestion } from './LeaveQuestion';
import { type FrameProps, SheetFrame, type SheetProps } from './SheetFrame';

export type { SheetProps };

interface Props extends FrameProps {
  /** Holds something typed: whoever doesn't press a button is asked before it goes. */
  unsaved?: boolean;
}

/** What rises from the foot of the screen. `<BottomSheet open={open} onClose={() => setOpen(false)} title={t('GROUPS')}>…</BottomSheet>` */
export function BottomSheet({ unsaved = false, onClose, children, ...frame }: Props) {
  const [asked, setAsked] = useState<Parameters<SheetProps['onClose']>[0]>();
  useUnloadQuestion(frame.open && unsaved);
  return (
    <SheetFrame
      {...frame}
      onClose={(by) => (unsaved && by !== 'button' ? setAsked(by) : onClose(by))}
    >
      {children}
      <LeaveQuestion
        open={asked !== undefined}
        onClose={() => setAsked(undefined)}
        onLeave={() => asked && onClose(asked)}
      />
    </SheetFrame>
  );
}
