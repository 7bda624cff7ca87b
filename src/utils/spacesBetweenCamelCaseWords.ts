/** Inserts spaces between the words of a name: `MilkYield` becomes `Milk Yield`. */
export const separateStringIntoCamelCase = (text: string) =>
  text.replace(/([a-z])([A-Z])/g, '$1 $2');
