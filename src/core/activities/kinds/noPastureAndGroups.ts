/** An animal that is sold or dead stands in no pasture and belongs to no group. */
export const noPastureAndGroups = {
  pastureId: 0,
  pasture: '',
  cattleGroupId: 0,
  cattleGroups: '',
  multiGroupIds: [],
  multiGroupNames: [],
};
