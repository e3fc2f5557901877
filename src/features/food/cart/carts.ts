import { getStoredUserId } from '@/data/storedKeys'
import { addSessionListener } from '@/session/sessionListeners'
import type { FoodPlace } from '../foodPlace'
import { Cart } from './Cart'

const carts = new Map<string, Cart>()

export function cartOf(place: FoodPlace) {
  const key = JSON.stringify([getStoredUserId(), place])
  const cart = carts.get(key) ?? new Cart(place)
  carts.set(key, cart)
  return cart
}

addSessionListener({
  onSignOut() {
    carts.forEach((cart) => void cart.drop())
    carts.clear()
  },
})
