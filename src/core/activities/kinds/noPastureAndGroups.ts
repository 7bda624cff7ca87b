/** Column values of sold and dead animals, which have no pasture and no groups. */
export const noPastureAndGroups = {
  pastureId: 0,
  pasture: '',
  cattleGroupId: 0,
  cattleGroups: '',
  multiGroupIds: [],
  multiGroupNames: [],
};
