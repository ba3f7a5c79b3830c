namespace Hollowmere.Core;

/// <summary>Why the platform's store did not open, or took no further product.</summary>
public enum InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

/// <summary>Why a purchase was not even begun.</summary>
public enum ProductPurchaseInternalFailureReason
{
    UnknownError, StoreNotInitialized, ProductNotFound, ProductUnavailableForPurchase, UsernameEmpty, CannotMakePayments,
}

/// <summary>Why the platform's store took no payment.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled, PaymentDeclined,
    DuplicateTransaction, Unknown,
}

public sealed record PurchaseFailureDescription(PurchaseFailureReason Reason, string Message = "");

/// <summary>A ware as the platform's store knows it.</summary>
public sealed record StoreProduct(string Id, bool IsConsumable, string Title = "", bool IsAvailable = true);
