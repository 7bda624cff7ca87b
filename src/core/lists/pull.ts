import type { ListKind } from '@/constants/choiceLists';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';
import { mapSkippingErrors, toNamedRecordColumns } from '../shared/serverRecordsToRows';
import { toListValueRows } from './mapping';
import { EarTagColorManager, ListValueManager, RanchManager } from './tableManagers';

/** Pulls all values of the given choice lists, such as all breeds. */
export const pullListValues = (kinds: ListKind[]) =>
  pullUnpaged(
    kinds,
    api.GET_COMMON_ENUMS({ Enums: kinds }),
    async (writer, lists) =>
      !!lists && ListValueManager.storePulled(writer, lists.flatMap(toListValueRows)),
  );

export const pullEarTagColors = () =>
  pullUnpaged(['earTagColor'], api.GET_EAR_TAG_COLOR(), (writer, answer) =>
    EarTagColorManager.storePulled(
      writer,
      mapSkippingErrors(answer?.colors, (color) => ({
        ...toNamedRecordColumns(color),
        specieId: color.specieId,
        defaultColorId: answer.defaultColor?.id,
      })),
    ),
  );

export const pullRanches = () =>
  pullUnpaged(['ranch'], api.GET_RANCH(), (writer, ranches) =>
    RanchManager.storePulled(writer, ranches.map(toNamedRecordColumns)),
  );
