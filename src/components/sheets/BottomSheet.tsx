import { useState } from 'react';
import { useConfirmUnload } from '@/platform/confirmUnload';
import { DiscardChangesSheet } from './DiscardChangesSheet';
import { SheetFrame, type SheetFrameProps, type SheetProps } from './SheetFrame';
import { useOnSheetOpen } from './useOnSheetOpen';

export type { SheetProps };

interface Props extends SheetFrameProps {
  /**
   * True if the sheet contains unsaved input. The user then has to confirm if they close the sheet
   * in any other way than with a button in its content or footer.
   */
  unsaved?: boolean;
}

/**
 * A sheet that opens from the bottom of the screen.
 * `<BottomSheet open={open} onClose={() => setOpen(false)} title={t('GROUPS')}>…</BottomSheet>`
 */
export function BottomSheet({ unsaved = false, onClose, children, ...frame }: Props) {
  const [closedBy, setClosedBy] = useState<Parameters<SheetProps['onClose']>[0]>();
  // The sheet may have been closed by a button or after a save while this question was open.
  useOnSheetOpen(frame.open, () => setClosedBy(undefined));
  useConfirmUnload(frame.open && unsaved);
  return (
    <SheetFrame {...frame} onClose={(by) => (unsaved ? setClosedBy(by) : onClose(by))}>
      {children}
      <DiscardChangesSheet
        open={closedBy !== undefined}
        onClose={() => setClosedBy(undefined)}
        onLeave={() => closedBy && onClose(closedBy)}
      />
    </SheetFrame>
  );
}
