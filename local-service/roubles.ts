/** Added in whole kopecks: fractions of a rouble have no exact numbers, and their errors would add up, too. */
export const sumOfRoubles = (amounts: readonly number[]): number =>
  amounts.reduce((kopecks, amount) => kopecks + Math.round(amount * 100), 0) / 100
