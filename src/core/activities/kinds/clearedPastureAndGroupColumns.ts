/**
 * Column values that remove an animal from its pasture and its groups, because it was sold or has
 * died.
 */
export const clearedPastureAndGroupColumns = {
  pastureId: 0,
  pasture: '',
  cattleGroupId: 0,
  cattleGroups: '',
  multiGroupIds: [],
  multiGroupNames: [],
};
